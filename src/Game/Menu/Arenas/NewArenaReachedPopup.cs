using Engine.Interface;
using GameCore.ArenaSystem;
using GameCore.ProfileSystem;
using PopupSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The player fights in a new arena from now on: its island, and the cards that can be found there.</summary>
public sealed class NewArenaReachedPopup : APopupPanel
{
    public const string Key = "NewArenaReachedPopup";

    const int CardsShown = 4;
    const float CardScale = 0.96f;

    public static readonly string[] Needs = ArenaIsland.Needs;

    static readonly ShapeLook
        rays = new(Color.White.Fade(0.2f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 20 },
        sign = Looks.Violet with { LipShare = 0, Glint = default, Sheen = default, Radius = 44 },
        asks = Looks.Sun with { LipShare = 0, Glint = default, Sheen = default, Radius = 26, RadiusShare = 0 };

    readonly Shape sky = new();
    readonly ArenaIsland island = ArenaIsland.Build(1300);
    readonly Text name = Title("", Letters.Light), trophies = Label("", 50);
    readonly SceneObject cards = Row(27), plate, found = Label("Arenas.NewCards", 50, Letters.Outlined).Pin(new(0.5f, 1), 0, -1178).Self;

    NewArenaReachedPopup()
    {
        name.MinFontSize = 44;
        plate = Plate(sign, name.Stretch(new Margins(24, 10, 24, 30)),
            Plate(asks, Row(8, Icon("trophy", 76), trophies)).Named("Asks").Pin(new(0.5f, 0), 0, -56, 224, 80)).Named("Name");
        var page = new SceneObject("Page").Pin(new(0.5f), 0, 0, 1080, 1920).With(
            Layer("Island", island).At(-110, 140, 1300, 1300), Label("Arenas.New", 164, Letters.Banner).Pin(new(0.5f, 1), 0, -64),
            plate.At(270, 300, 540, 136), found, Layer("Cards", cards).At(0, 1272, 1080, 280),
            Button("Common.Continue", Looks.Sun with { RimWidth = 8 }, ClosePopup, 72).Named("Continue").At(230, 1640, 620, 168));
        page.LocalScale = new(Portraits.PageScale);
        Layer(Key, this, Layer("Sky", sky), Layer("Rays", new TurningRays(rays)).Pin(new(0.5f), 0, 190, 2900, 2900),
            Glow("#FFD9A0B0").Pin(new(0.5f), 0, 190, 1300, 1300), Layer("Confetti", new Confetti()), page);
    }

    public static SceneObject Build() => new NewArenaReachedPopup().Self;

    public override void OnOpenPanel()
    {
        if (ProfileManager.Instance.CurrentArena is { } arena) Show(arena);
    }

    /// <summary>The island is drawn only while somebody sees it.</summary>
    public override void OnClosePanel() => WhenFaded(() => island.Self.Active = false);

    void Show(Arena arena)
    {
        sky.Look = new(default) { Fill = Palette.SkyOver(arena.Name) };
        (name.Key, trophies.Value) = ($"Menu.Arena.{arena.Name}", Texts.Number(arena.TrophiesToUnlock));
        island.Self.Active = true;
        island.Show(arena.Name);
        island.Self.Box().AnchoredPosition = new(0, -200);
        island.Self.SlideTo(Axis.Y, 0, 0.6f, Ease.OutBack).RealTime();
        plate.LocalScale = new(0.3f);
        plate.ScaleTo(1, 0.3f, Ease.OutBack).Delay(0.3f).RealTime();

        cards.DestroyChildren();
        var unlocked = arena.RarestCards.Take(CardsShown).ToList();
        found.Active = unlocked.Count > 0;
        for (var i = 0; i < unlocked.Count; i++)
        {
            var card = new CardTile();
            CardFaces.Show(card, unlocked[i]);
            card.Level.Self.Parent!.Active = false; // nobody has it yet
            cards.With(Layer("Card", card).Sized(CardTile.Size.X * CardScale, CardTile.Size.Y * CardScale));
            card.Self.LocalScale = new(0.01f, CardScale, 1);
            card.Self.ScaleTo(CardScale, 0.25f, Ease.OutBack).Delay(0.6f + 0.08f * i).RealTime();
        }
    }
}
