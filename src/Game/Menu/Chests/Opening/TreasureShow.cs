using Engine.Graphics;
using Engine.Interface;
using VelnorHttpService.Velnor.InventoryService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Coins and gems out of a chest: a heap, how many, and their way into the player's purses.</summary>
public sealed class TreasureShow : Scenelet
{
    readonly FlyingPurses purses = new();
    readonly Text coinWords = Label("", 200, Letters.Banner), gemWords = Label("", 120, Letters.Outlined);
    readonly SceneObject coins, gems;

    public TreasureShow()
    {
        coins = Layer("Coins", Treasure("coins_2").At(230, 350, 620, 620), coinWords.Pin(new(0.5f, 1), 0, -800));
        gems = Layer("Gems", Row(8, Treasure("gem").Sized(220, 220), gemWords).Pin(new(0.5f, 1), 0, -1050));
        _ = new SceneObject("Treasure") { this }.Stretch().With(coins, gems, purses).Hidden();
    }

    /// <summary>Everything has landed, and there was time to look at it.</summary>
    public bool IsOver { get; private set; }

    public static IEnumerable<string> Needs => [.. FlyingPurses.Needs, "pictures/treasure/coins_1", "pictures/treasure/coins_2"];

    static Image Treasure(string name) => new()
    {
        Sprite = World.Current.Content.Find<Sprite>($"pictures/treasure/{name}"), KeepsAspect = true, CatchesInput = false,
    };

    /// <param name="purse">What the player has now, with what he has just won.</param>
    public void Play(IReadOnlyList<ChestItem> won, Func<ItemType, long> purse)
    {
        (IsOver, Self.Active, coins.Active, gems.Active) = (false, true, false, false);
        purses.Come(type => purse(type) - Won(type));
        StartRoutine(Show());

        long Won(ItemType type) => won.Where(item => item.Type == type).Sum(static item => item.Amount);

        IEnumerator<Wait> Show()
        {
            foreach (var (type, heap, words) in new[] { (ItemType.Coin, coins, coinWords), (ItemType.Gem, gems, gemWords) })
            {
                if (Won(type) is not (> 0 and var amount)) continue;
                words.Value = $"+{Texts.Number(amount)}";
                AudioManager.Play(UISounds.Instance?.GetChestCoinsSound());
                heap.Active = true;
                heap.LocalScale = new(0.05f);
                yield return heap.ScaleTo(1.08f, 0.24f, Ease.OutCubic).RealTime().Then().ScaleTo(1, 0.14f);
                yield return StartRoutine(purses.Fly(type, amount, heap.Children[0].Position, new(150, 90)));
            }
            yield return Wait.RealSeconds(FlyingPurses.FlightSeconds + 1);
            IsOver = true;
        }
    }

    public void Hide()
    {
        StopAllRoutines();
        Self.Active = false;
    }
}
