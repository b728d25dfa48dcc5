using Engine.Graphics;
using Engine.Interface;
using VelnorHttpService.Velnor.InventoryService.Dto;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The player's purses come down from above, coins and gems fly into them, and are counted as they land.</summary>
public sealed class FlyingPurses : Scenelet
{
    public const float FlightSeconds = 0.55f, Apart = 0.05f;
    const int MostPieces = 12;

    sealed record Purse(string Piece, SceneObject Place, Text Words)
    {
        public long Shown;
    }

    readonly Dictionary<ItemType, Purse> purses = new() { [ItemType.Coin] = Make("coin"), [ItemType.Gem] = Make("gem") };

    public FlyingPurses() => _ = new SceneObject("Purses")
    {
        this, purses[ItemType.Coin].Place.At(386, 44, 324, 88), purses[ItemType.Gem].Place.At(746, 44, 310, 88),
    }.Stretch().Hidden();

    public static IEnumerable<string> Needs => ["pictures/treasure/coin", "pictures/treasure/gem"];

    static Purse Make(string icon)
    {
        var amount = Label("", Letters.Button, Letters.Light).Stretch(new Margins(80, 0, 24, 0));
        amount.CountsEvenly = true;
        return new(icon, Plate(Looks.Dusk, Icon(icon, 92).Pin(new(0, 0.5f), -12, 0, 92, 92), amount).Named(icon), amount);
    }

    /// <param name="held">What the purses hold before anything lands in them.</param>
    public void Come(Func<ItemType, long> held)
    {
        Self.Active = true;
        foreach (var (type, purse) in purses) Count(purse, Math.Max(0, held(type)));
        var place = Self.Box();
        place.AnchoredPosition = new(0, 220);
        place.SlideTo(Vector2.Zero, 0.3f, Ease.OutBack).RealTime();
    }

    public void Go() => Self.SlideTo(new(0, 220), 0.25f, Ease.InQuad).RealTime().Then(() => Self.Active = false);

    static void Count(Purse purse, long amount) => purse.Words.Value = Texts.Number(purse.Shown = amount);

    /// <summary>Lets an amount fly up from a point of the world, piece by piece.</summary>
    public IEnumerator<Wait> Fly(ItemType type, long amount, Vector3 from, Vector2 spread)
    {
        var (purse, count) = (purses[type], (int)Math.Min(MostPieces, amount));
        var (before, landed) = (purse.Shown, 0);
        for (var i = 0; i < count; i++)
        {
            Throw(purse, from, spread, () => Land(purse, before + amount * ++landed / count, (float)landed / count));
            yield return Wait.RealSeconds(Apart);
        }
    }

    void Throw(Purse purse, Vector3 from, Vector2 spread, Action land)
    {
        var (random, piece) = (World.ShowRandom, new Image
        {
            Sprite = World.Content.Find<Sprite>($"pictures/treasure/{purse.Piece}"), KeepsAspect = true, CatchesInput = false,
        }.Sized(124, 124).Self);
        World.Spawn(piece, Self);
        piece.Position = from + new Vector3(random.Range(-spread.X, spread.X), random.Range(-spread.Y, spread.Y), 0);
        piece.LocalScale = new(0.4f);
        var goal = purse.Place.Find(purse.Piece)!.Position;
        var side = new Vector3(random.Range(-220, 40f), 0, 0);
        piece.MoveTo(goal, FlightSeconds, Ease.InQuad).TurnBy(Vector3.UnitZ, random.Range(-200, 200f), FlightSeconds)
            .ScaleTo(1, 0.18f, Ease.OutQuad).ScaleTo(0.6f, FlightSeconds - 0.18f, Ease.InQuad).Delay(0.18f)
            .RealTime().Then(() =>
            {
                piece.Destroy();
                land();
            });
        piece.MoveBy(side, FlightSeconds / 2, Ease.OutQuad).Then().MoveBy(-side, FlightSeconds / 2, Ease.InQuad).RealTime();
    }

    static void Land(Purse purse, long amount, float share)
    {
        Count(purse, amount);
        purse.Place.KillTweens();
        purse.Place.LocalScale = new(1.06f);
        purse.Place.ScaleTo(1, 0.12f, Ease.OutQuad).RealTime();
        AudioManager.Instance?.PlayAudio(UISounds.Instance?.GetCoinLandsSound(), AudioManager.PlayMode.Single, 0.5f,
            0.9f + 0.4f * share, AudioManager.AudioMixerType.UISfx); // it climbs as the purse fills
    }
}
