using ChestSystem;
using Engine.Interface;
using PopupSystem;
using VelnorHttpService.Velnor.InventoryService;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>
/// The player taps a chest open, and what it held comes out, one thing after the other. Whoever opens the popup hands over
/// the chest and what is in it.
/// </summary>
public sealed partial class ChestOpeningPopup : APopupPanel
{
    public const string Key = "ChestOpeningPopup";

    static readonly ShapeLook ray = new(Palette.SunText.Fade(0), "#FFF6CF80", 0)
    {
        Form = new(new(0, 1), new(1, 1), new(0.68f, 0), new(0.32f, 0)),
    };

    Chest? chestData;
    readonly List<ObtainableItem> itemInChest = [];
    readonly List<RewardItem> itemInKingsJourneyChest = [], itemInTrophyRoadChest = [];

    readonly StageSky sky = new();
    readonly Glitter glitter = new();
    readonly ChestOpeningSetup setup;
    readonly Card3D card3D = new();
    readonly CardSliderManager cardSlider = new();
    readonly TreasureShow treasure = new();
    readonly ChestSummary rewardCard;
    readonly Text title = Label("", 150, Letters.Banner), invitation = Label("Chests.TapToOpen", 72, Letters.Outlined);
    readonly SceneObject beam = Plate(ray, new CanvasGroup()), floor = GroundShadow(880, 210).Self, page, content;
    readonly Shape flash = new(new(Color.White)) { CatchesInput = false, Color = Color.White.Fade(0) };
    readonly Strokes strokes = new() { Color = Color.White.Fade(0) };
    readonly Image hand = Icon("hand", 200);
    readonly Button collectAllButton, button = new();

    public static SceneObject Build() => new ChestOpeningPopup().Self;

    /// <summary>The small pictures of cards come with the menu.</summary>
    public static string[] Needs => [.. ChestOpeningSetup.Needs, .. TreasureShow.Needs, .. ChestPictures.Opened];

    ChestOpeningPopup()
    {
        var height = Screen.Current.Size.Y / Screen.Current.Size.X * 1080 / Portraits.PageScale;
        setup = ChestOpeningSetup.Build(new(1080, height));
        rewardCard = new(CloseChestPopup);
        collectAllButton = Button(Looks.Pale, CollectAll,
            Row(8, Label("Chests.CollectAll", 40), Icon("sign_right", 44).Tinted(Palette.Ink))).Named("CollectAll");
        title.MinFontSize = 60;
        page = new SceneObject("Page").Pin(new(0.5f), 0, 0, 1080, 1920).With(
            floor.At(100, 1250, 880, 210), beam.At(60, 430, 960, 1000),
            strokes.At(0, 540, 1080, 960), setup, glitter.At(440, 1400, 200, 100),
            card3D.At(540, 695, 0, 0), cardSlider.At(317, 1158, 446, 80), treasure,
            title.At(40, 60, 1000, 230), invitation.At(40, 1600, 1000, 90), hand.At(640, 1310, 200, 200),
            rewardCard, collectAllButton.At(676, 1768, 364, 104));
        page.LocalScale = new(Portraits.PageScale);
        content = Layer("Content", button, new TouchArea(), Layer("Sky", sky), page, flash.Stretch());
        Layer(Key, this, content);
        (openAnimationType, closeAnimationType) = (OpenAnimationType.FadeIn, CloseAnimationType.FadeOut);
        button.Clicked.Bind(TouchToNext);
        setup.Hopped.Bind(Hop);
        setup.Burst.Bind(Burst);
        card3D.Faced.Bind(Reveal);
    }

    /// <summary>The chest that is opened; none for gifts that come without one.</summary>
    public void InitializeChestPanel(Chest? chest)
    {
        chestData = chest;
        title.Key = TitleOf(chest);
    }

    public void InitializeChestItems(ObtainableItem item) => itemInChest.Add(item);
    public void InitializeKingsJourneyChestItems(RewardItem item) => itemInKingsJourneyChest.Add(item);
    public void InitializeTrophyChestItems(RewardItem item) => itemInTrophyRoadChest.Add(item);

    internal static string TitleOf(Chest? chest) => chest is null ? "Chests.Reward" : $"Chest.{chest.name.ToLowerInvariant()}";
}
