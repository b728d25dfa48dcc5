using Engine.Graphics;
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Game.Presentation;

/// <summary>
/// The bars over units: a small one that comes with the first blow, and that of towers, with their level.
/// </summary>
public static class HealthBars
{
    const float Height = 50, Edge = 8;

    static readonly ShapeLook frame = new("#2A1A5E", 34) { Rim = Color.White, RimWidth = 7 };
    static readonly ShapeLook fill = new("#FFFFFF", "#D6DDF2", 26);

    /// <summary>A white picture, for what only has a colour.</summary>
    internal sealed class Blank
    {
        public readonly Sprite White = new(new(1, 1, [255, 255, 255, 255]), new(0, 0, 1, 1));
    }

    /// <param name="isAlwaysSeen">Otherwise only once it is damaged.</param>
    /// <param name="ownLower">How much lower the bar of an own tower is: nothing hides those who fight before it.</param>
    public static SceneObject Make(bool isObjective, bool isAlwaysSeen, float width, float ownLower = 0)
    {
        var filled = new Shape(fill).Pin(new(0, 0.5f), Edge, 0, width, Height);
        filled.Box.Pivot = new(0, 0.5f);
        filled.Box.AnchoredPosition = new(Edge, 0);
        var lost = new Image { Sprite = World.Current.Slot<Blank>().White, Fill = 0, CatchesInput = false };
        lost.Pin(new(0, 0.5f), 0, 0, width, Height).Box.Pivot = new(0, 0.5f);
        var bar = Layer("Bar", new CanvasGroup(), new Shape(frame), filled,
            Layer("Lost", lost).Stretch(new Margins(Edge, 0, Edge, 0))).Stretch();
        var level = isObjective ? Label("", 68, Letters.Light).Stretch(new Margins(0, 0, 0, 6)) : null;
        var badge = isObjective ? new Shape(new("#FFFFFF", "#C9D2EE", 30)).Stretch(8) : null;
        var health = new HpBar
        {
            barHolderTransform = bar.Box(), fillImageTransform = filled.Box, fillImage = filled,
            levelBGImageLeft = badge, reductionPercent = lost, reductionPercentTransform = lost.Box,
            reductionPercentColor = "#FFE9A0",
            multipleHpBarHolder = isAlwaysSeen ? null : bar, levelTexts = level is null ? [] : [level],
            friendlyColor = "#4FB4FF", enemyColor = "#FF6B6B", highlightColor = Color.White,
            friendlyTowerHPBarCanvasOffSet = new(0, -ownLower, 0), HPBarMinAlpha = isAlwaysSeen ? 1 : 0, disableOnZeroHp = true,
        };
        var board = new SceneObject("Health") { new Canvas { IsBoard = true }, health }
            .Sized(width + 2 * Edge, Height + 2 * Edge).With(bar);
        health.HPCanvasTransform = board;
        if (level is not null)
            bar.With(Plate(new(Color.White, 36), badge, level).Named("Level").Pin(new(0, 0.5f), -84, 0, 112, 112));
        return board;
    }
}
