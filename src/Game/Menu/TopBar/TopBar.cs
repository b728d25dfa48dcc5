using Engine.Interface;
using static AnalyticManager;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

public static class TopBar
{
    /// <param name="onCoins">The player wants more of them.</param>
    /// <param name="onGems">None where nobody sells any.</param>
    public static SceneObject Build(Action onCoins, Action? onGems)
    {
        var bar = new TopBarManager();
        var coins = Purse("coin", out var coinCount, ButtonClickEvent.HandleMainTopBarGold + onCoins);
        var gems = Purse("gem", out var gemCount, onGems is null ? null : ButtonClickEvent.HandleMainTopBarGem + onGems);
        (bar.goldText, bar.gemText) = (new(coinCount), new(gemCount));
        bar.expBarImage = Bar(0, "", Looks.BlueFill).At(110, 50, 200, 20);
        var level = Star("1", Palette.Own, out bar.levelText);
        (bar.topCoinPos, bar.topExpPos) = (coins.Find("coin")!, level);
        bar.currentLevelExpArea = Layer("Level", bar.expBarImage, Numbers(28, out bar.currentExpText).At(110, 6, 200, 40));
        bar.cumulativeExpArea = Layer("All", Numbers(40, out bar.cumulativeExpText).At(110, 0, 200, 80)).Hidden();

        var experience = new Button();
        experience.Clicked.Bind(bar.ChangeExpArea);
        return Layer("TopBar", bar, bar.goldText, bar.gemText,
            Plate(Looks.Dusk, experience, bar.currentLevelExpArea, bar.cumulativeExpArea).Named("Experience").At(24, 44, 322, 88),
            level.At(22, 36, 104, 104), coins.At(386, 44, 324, 88), gems.At(746, 44, 310, 88));
    }

    static Text Numbers(float size, out Text text)
    {
        text = Label("", size, Letters.Light);
        (text.CountsEvenly, text.MinFontSize) = (true, 22);
        return text;
    }
}
