using ChestSystem;
using Engine.Interface;
using GameCore.Tutorial;
using PopupSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>What a chest holds, how long it takes, and the one button that suits how it stands.</summary>
public sealed class ChestInfoPanel : APopupPanel
{
    public const string Key = "ChestInfoPopup";

    const float Width = 984, Height = 1112, WithNote = 120;

    /// <summary>Rare chests come in violet.</summary>
    static ShapeLook Head(ChestGrade grade) => (grade == ChestGrade.Common ? Looks.Sky : Looks.Violet) with
    {
        Corners = new(56, 56, 0, 0),
        RadiusShare = 0,
        LipShare = 0,
        RimWidth = 0,
        Glint = default,
        Sheen = default,
        Edge = default,
        Shadow = default,
    };

    static readonly ShapeLook rays = new(Color.White.Fade(0.2f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 20 };

    readonly Shape head = new();
    readonly Image chestSprite = new() { KeepsAspect = true, CatchesInput = false };
    readonly Text chestNameInfo = Label("", 96, Letters.Light), chestArenaInfo = Label("", 32, Letters.Light);
    readonly Text goldsInfo = Label("", 40), cardsInfo = Label("", 40), remainingTimeInfo = Label("", 40), timeWords = Note("");
    readonly SceneObject anotherProgress, paper, below, price;
    readonly ModifiedButton startUnlockButton, openNowButton, exitButton, crownPassButton;

    Func<Task> act = static () => Task.CompletedTask;
    Func<TimeSpan>? left;

    ChestInfoPanel()
    {
        price = Price("gem", () => ChestData?.GemsFor(Left) ?? 0, 50);
        startUnlockButton = Button("ChestInfo.Start", Looks.Sun.OnPaper(), Act, 60).Sounding(SoundType.ChestStartUnlock).Named("Start");
        openNowButton = Button(Looks.Leaf.OnPaper(), null, Row(20, Label("ChestInfo.OpenNow", 60), price)).Doing(Act).Named("OpenNow");
        crownPassButton = Button(Looks.Violet.OnPaper(), OnClickCrownPassButton,
            Icon("crown", 112).Pin(new(0, 0.5f), 20, 0), Label("Menu.Pass", 40, Letters.Light).Pin(new(0, 0.5f), 152, 22),
            Note("ChestInfo.PassWords", Letters.Light).Pin(new(0, 0.5f), 152, -24), Icon("sign_right", 60).Pin(new(1, 0.5f), -40, 0)).Named("Pass");
        exitButton = IconButton("sign_cross", Looks.Coral, ClosePopup, 104).Sounding(SoundType.WindowClose).Named("Close").Pin(new(1, 1), 28, 28, 104, 104);
        anotherProgress = Plate(new("#FFF0C2", 32), Icon("sign_info", 56).Tinted("#C95A05").Pin(new(0, 0.5f), 32, 0),
            Label("ChestInfo.OtherOpens").Pin(new(0, 0.5f), 104, 0)).At(32, 692, 920, 104);
        below = Layer("Below", startUnlockButton.At(32, 704, 920, 168), openNowButton.At(32, 704, 920, 168), crownPassButton.At(32, 920, 920, 136));
        var coins = new Image { Sprite = World.Current.Content.Find<Engine.Graphics.Sprite>("pictures/treasure/coins_1"), KeepsAspect = true };
        paper = Plate(Looks.Paper with { Radius = 56 },
            Layer("Head", new Mask { Radius = 56 },
                head,
                Layer("Rays", new Shape(rays)).At(-700, -770, 1950, 1950),
                Glow("#FFF3B0A0").At(-10, -80, 560, 560)).At(0, 0, Width, 400),
            GroundShadow(430, 60).At(50, 330, 430, 60),
            chestSprite.At(20, -110, 500, 500),
            chestNameInfo.Pin(new(0, 1), 524, -78),
            Label("ChestInfo.Chest", 50, Letters.Light).Pin(new(0, 1), 524, -190),
            Row(10, Icon("map", 56), chestArenaInfo).Pin(new(0, 1), 524, -260),
            Fact(coins, goldsInfo, Note("ChestInfo.Coins")).At(32, 432, 290, 232),
            Fact(Icon("cards", 102), cardsInfo, Note("ChestInfo.Cards")).At(347, 432, 290, 232),
            Fact(Icon("glass", 102), remainingTimeInfo, timeWords).At(662, 432, 290, 232),
            anotherProgress,
            below,
            exitButton).Sized(Width, Height);
        paper.LocalScale = new(Portraits.PageScale);
        Layer(nameof(ChestInfoPanel), this, paper);
        remainingTimeInfo.Counts(() => left is null ? ChestData?.lockTime ?? default : Left);
    }

    public Chest? ChestData { get; set; }

    /// <summary>The tutorial's hand points at it.</summary>
    public SceneObject OpenButton => startUnlockButton.Self;

    TimeSpan Left => left?.Invoke() ?? ChestData?.lockTime ?? default;

    public static SceneObject Build() => new ChestInfoPanel().Self;

    static SceneObject Fact(Image picture, Text value, Text words) => Plate(Looks.Tint,
        picture.Pin(new(0.5f, 1), 0, 8, 136, 126), value.Pin(new(0.5f, 1), 0, -136), words.Pin(new(0.5f, 1), 0, -184));

    // ---- How the chest stands ----

    public void GetStartUnlockPopup(Chest chest, Func<Task> startUnlock) => Show(chest, startUnlock, starts: true, isSecond: false, null);

    /// <param name="left">What is left of its time; the price follows it.</param>
    public void GetOpenNowPopup(Chest chest, Func<Task> openNowWithGems, Func<TimeSpan> left) =>
        Show(chest, openNowWithGems, starts: false, isSecond: false, left);

    public void AnotherProgressPopup(Chest chest, Func<Task> openNowWithGems) => Show(chest, openNowWithGems, starts: false, isSecond: true, null);

    void Show(Chest chest, Func<Task> action, bool starts, bool isSecond, Func<TimeSpan>? left)
    {
        (act, this.left) = (action, left);
        SetInfos(chest);
        timeWords.Key = left is null ? "ChestInfo.ToUnlock" : "ChestInfo.TimeLeft";
        startUnlockButton.Self.GetBelow<Text>(inactiveToo: true)!.Key = TutorialManager.IsNewcomer ? "Menu.OpenChest" : "ChestInfo.Start";
        (startUnlockButton.Self.Active, openNowButton.Self.Active, anotherProgress.Active) = (starts, !starts, isSecond);
        price.Active = chest.GemsFor(Left) > 0; // some cost nothing
        paper.Box().Size = new(Width, Height + (isSecond ? WithNote : 0));
        below.Box().AnchoredPosition = new(0, isSecond ? -WithNote : 0);
    }

    public void SetInfos(Chest chest)
    {
        ChestData = chest;
        head.Look = Head(chest.chestGrade);
        chestSprite.Sprite = chest.chestSprite;
        chestNameInfo.Key = $"Menu.Chest.{chest.name.ToLowerInvariant()}";
        chestArenaInfo.Key = ArenaMainsceneWidget.GetArenaName();
        goldsInfo.Value = chest.coinsMin < chest.coinsMax ? $"{Texts.Number(chest.coinsMin)}-{Texts.Number(chest.coinsMax)}" : Texts.Number(chest.coinsMax);
        cardsInfo.Value = $"{chest.totalCard}";
    }

    /// <summary>The popup goes when the backend has answered, whatever it has said: how the chest stands has changed.</summary>
    async Task Act()
    {
        var wish = act;
        try
        {
            await wish();
        }
        finally
        {
            if (wish == act) ClosePopup(); // it may show another chest by now
        }
    }

    void OnClickCrownPassButton() => _ = PopupManager.Show<BattlePassPopupPanel>(BattlePassPopupPanel.Key);

    public override void OnOpenPanel()
    {
        ChestAnalyticsEvent.Instance.ChestStartTimerAnalyticsEvent();
        exitButton.Self.Active = crownPassButton.Interactable = !TutorialManager.IsTutorialActive; // who is led has only one way on
        AnimateChestImage();
    }

    public override void OnClosePanel() { }

    /// <summary>The chest falls in and bounces.</summary>
    void AnimateChestImage()
    {
        const float time = 0.75f, height = 170;
        var picture = chestSprite.Self;
        picture.KillTweens();
        chestSprite.At(20, -110, 500, 500);
        var place = chestSprite.Box.AnchoredPosition;
        (chestSprite.Box.AnchoredPosition, picture.LocalScale) = (place + new Vector2(0, height), new(0.01f));
        picture.ScaleTo(1, time / 5).RealTime()
            .Then().SlideTo(place, time / 5, Ease.InQuad)
            .Then().SlideTo(place + new Vector2(0, 0.4f * height), time / 4, Ease.OutQuad).ScaleTo(new Vector3(0.92f, 1.1f, 1), time / 5)
            .Then().SlideTo(place, time / 4, Ease.InQuad).ScaleTo(1, time / 5);
    }
}
