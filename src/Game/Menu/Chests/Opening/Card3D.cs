using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>How far a card is on its way out of the chest.</summary>
public interface ICardState
{
    public enum CardEnum { ChestOpening, Idle, CardOpening }
}

/// <summary>The card that comes out of a chest. It turns on its way, so one sees its back first.</summary>
public sealed class Card3D : Scenelet, ICardState
{
    const float Scale = 2.42f;

    /// <summary>What shines behind a card, from common to mythic.</summary>
    static readonly Color[] lights = ["#E8EEFF", "#D8FFC4", "#C4E4FF", "#EBC6FF", "#FFF3B0", "#FFC4DA"];

    readonly CardTile tile = new(new CardArt());
    readonly Shape glow = Glow(Color.White);
    readonly LightBeams beams = new();
    readonly SceneObject card, front, behind, badge;
    readonly Text cardCountText = Label("", 41);
    readonly Sparks sparks = new();

    public Card3D()
    {
        cardCountText.MinFontSize = 24;
        badge = Plate(new(Color.White, 18) { Shadow = Palette.Shadow.Fade(0.3f), ShadowDrop = 4, ShadowBlur = 8 },
            cardCountText.Stretch(new Margins(10, 0))).Pin(new(1, 1), 22, 16, 84, 58);
        badge.LocalAngles = new(0, 0, -11);
        front = Layer("Front", tile, badge);
        behind = CardBack.Build();
        card = Layer("Card", front, behind);
        var flight = new SceneObject("Flight").Sized(CardTile.Size.X, CardTile.Size.Y).With(card);
        flight.LocalScale = new(Scale);
        _ = new SceneObject("Card3D")
        {
            this, cardAnim,
            Layer("Halo", new CanvasGroup(), glow.Sized(1500, 1500), beams.Sized(1500, 1500)), sparks.Sized(1050, 1050), flight,
        };
        cardAnim.On(CardMoves.Leaves, OnStartCardOpening).On(CardMoves.Faces, Face).On(CardMoves.Rests, OnStartIdle);
    }

    readonly Animator cardAnim = new(CardMoves.Controller) { RealTime = true };
    bool hasFaced;

    public ICardState.CardEnum CardState { get; private set; }

    /// <summary>Raised once for each card, when one sees what it is.</summary>
    public Signal Faced { get; } = new();

    /// <summary>Lets a card come out.</summary>
    public void Give(Card shown, int amount, int level)
    {
        CardFaces.Show(tile, shown);
        ((CardArt)tile.Figure).Card = shown;
        tile.Level.Value = $"{level}";
        cardCountText.Value = $"×{amount}";
        glow.Look = Glow(lights[tile.Rarity]).Look;
        sparks.Color = beams.Color = lights[tile.Rarity];
        beams.Count = 5 + 2 * tile.Rarity;
        hasFaced = false;
        cardAnim.SetBool("Idle", false);
        cardAnim.Play(CardMoves.For(tile.Rarity));
        Turn();
    }

    /// <summary>Whoever doesn't want to wait sees the card at once.</summary>
    public void Hurry() => cardAnim.SetBool("Idle", true);

    public void Hide()
    {
        CardState = ICardState.CardEnum.ChestOpening;
        cardAnim.SetBool("Idle", false);
        cardAnim.Play(CardMoves.Away);
    }

    void OnStartCardOpening() => CardState = ICardState.CardEnum.CardOpening;
    void OnStartIdle() => CardState = ICardState.CardEnum.Idle;

    void Face()
    {
        if (hasFaced) return; // it floats in rounds
        hasFaced = true;
        sparks.Play();
        Faced.Raise();
    }

    protected override void OnLateUpdate() => Turn();

    /// <summary>Shows the side that looks at the player.</summary>
    void Turn()
    {
        var isTurned = Vector3.Transform(Vector3.UnitZ, card.LocalRotation).Z < 0;
        (front.Active, behind.Active) = (!isTurned, isTurned);
    }
}
