using Engine.Graphics;
using Engine.Interface;
using VelnorHttpService.Velnor.InventoryService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Coins and gems out of a chest: a heap, how many, and their way into the player's purses.</summary>
public sealed class TreasureShow : Scenelet
{
    const int MostPieces = 12;
    const float FlightSeconds = 0.55f, Apart = 0.05f;

    sealed record Hoard(ItemType Type, string Piece, SceneObject Heap, Text Words, Text Purse, Box Mouth)
    {
        public long Won, Had;
        public int Flying, Landed;
    }

    readonly Hoard[] hoards;
    readonly SceneObject purses;

    public TreasureShow()
    {
        var (coins, gems) = (Label("", 200, Letters.Banner), Label("", 120, Letters.Outlined));
        var (coinPurse, gemPurse) = (PurseOf("coin", out var coinCount), PurseOf("gem", out var gemCount));
        purses = Layer("Purses", coinPurse.At(386, 44, 324, 88), gemPurse.At(746, 44, 310, 88));
        hoards =
        [
            new(ItemType.Coin, "coin", Layer("Coins", Treasure("coins_2").At(230, 350, 620, 620), coins.Pin(new(0.5f, 1), 0, -800)), coins, coinCount, coinPurse.Box()),
            new(ItemType.Gem, "gem", Layer("Gems", Row(8, Treasure("gem").Sized(220, 220), gems).Pin(new(0.5f, 1), 0, -1050)), gems, gemCount, gemPurse.Box()),
        ];
        _ = new SceneObject("Treasure") { this }.Stretch().With(hoards[0].Heap, hoards[1].Heap, purses).Hidden();
    }

    /// <summary>Everything has landed, and there was time to look at it.</summary>
    public bool IsOver { get; private set; }

    public static IEnumerable<string> Needs => new[] { "coins_2", "coins_1", "coin", "gem" }.Select(static name => $"pictures/treasure/{name}");

    static Image Treasure(string name) => new()
    {
        Sprite = World.Current.Content.Find<Sprite>($"pictures/treasure/{name}"), KeepsAspect = true, CatchesInput = false,
    };

    static SceneObject PurseOf(string icon, out Text amount)
    {
        amount = Label("", Letters.Button, Letters.Light).Stretch(new Margins(80, 0, 24, 0));
        amount.CountsEvenly = true;
        return Plate(Looks.Dusk, Icon(icon, 92).Pin(new(0, 0.5f), -12, 0, 92, 92), amount).Named(icon);
    }

    /// <param name="purse">What the player has now, with what he has just won.</param>
    public void Play(IEnumerable<ChestItem> won, Func<ItemType, long> purse)
    {
        (IsOver, Self.Active) = (false, true);
        foreach (var hoard in hoards)
        {
            hoard.Won = won.Where(item => item.Type == hoard.Type).Sum(static item => item.Amount);
            (hoard.Had, hoard.Flying, hoard.Landed) = (Math.Max(0, purse(hoard.Type) - hoard.Won), 0, 0);
            hoard.Heap.Active = false;
            hoard.Words.Value = $"+{hoard.Won:N0}";
            hoard.Purse.Value = $"{hoard.Had:N0}";
        }
        var place = purses.Box();
        place.AnchoredPosition = new(0, 220);
        place.SlideTo(Vector2.Zero, 0.3f, Ease.OutBack).RealTime();
        StartRoutine(Show());
    }

    public void Hide()
    {
        StopAllRoutines();
        Self.Active = false;
    }

    IEnumerator<Wait> Show()
    {
        foreach (var hoard in hoards)
        {
            if (hoard.Won == 0) continue;
            AudioManager.Play(UISounds.Instance?.GetChestCoinsSound());
            hoard.Heap.Active = true;
            hoard.Heap.LocalScale = new(0.05f);
            yield return hoard.Heap.ScaleTo(1.08f, 0.24f, Ease.OutCubic).RealTime().Then().ScaleTo(1, 0.14f);
            hoard.Flying = (int)Math.Min(MostPieces, hoard.Won);
            for (var i = 0; i < hoard.Flying; i++)
            {
                Fly(hoard);
                yield return Wait.RealSeconds(Apart);
            }
        }
        yield return Wait.RealSeconds(FlightSeconds + 1);
        IsOver = true;
    }

    /// <summary>One piece leaves the heap in an arc; the purse counts it when it lands.</summary>
    void Fly(Hoard hoard)
    {
        var piece = Treasure(hoard.Piece).Sized(124, 124).Self;
        var random = World.ShowRandom;
        World.Spawn(piece, Self);
        piece.Position = hoard.Heap.Children[0].Position + new Vector3(random.Range(-150, 150f), random.Range(-60, 120f), 0);
        var goal = hoard.Mouth.Self.Position - new Vector3(hoard.Mouth.Width / 2 - 40, 0, 0);
        var side = new Vector3(random.Range(-220, 40f), 0, 0);
        piece.LocalScale = new(0.4f);
        piece.MoveTo(goal, FlightSeconds, Ease.InQuad).ScaleTo(1, 0.18f, Ease.OutQuad).TurnBy(Vector3.UnitZ, random.Range(-200, 200f), FlightSeconds)
            .ScaleTo(0.6f, FlightSeconds - 0.18f, Ease.InQuad).Delay(0.18f).RealTime().Then(() => Land(hoard, piece));
        piece.MoveBy(side, FlightSeconds / 2, Ease.OutQuad).Then().MoveBy(-side, FlightSeconds / 2, Ease.InQuad).RealTime();
    }

    void Land(Hoard hoard, SceneObject piece)
    {
        piece.Destroy();
        hoard.Landed++;
        hoard.Purse.Value = $"{hoard.Had + hoard.Won * hoard.Landed / hoard.Flying:N0}";
        var purse = hoard.Mouth.Self;
        purse.KillTweens();
        purse.LocalScale = new(1.06f);
        purse.ScaleTo(1, 0.12f, Ease.OutQuad).RealTime();
        AudioManager.Instance?.PlayAudio(UISounds.Instance?.GetCoinLandsSound(), AudioManager.PlayMode.Single, 0.5f,
            0.9f + 0.4f * hoard.Landed / hoard.Flying, AudioManager.AudioMixerType.UISfx);
    }
}
