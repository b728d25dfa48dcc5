/*
 * Lays out the battle page and wires its buttons to popups, the menu strip and the tutorial. Build
 * creates the parts, fills the fields that the rest of MainPanel works with, and only then puts
 * the page on its scene object. The hidden alert marks go out through the Alerts object, so that
 * whoever holds it can show them. Upright and BottomGroup fit the fixed 1080-wide layout to the
 * screen, and other pieces of the menu use Upright too.
 */
using ChestSystem;
using Engine.Graphics;
using Engine.Interface;
using GameCore.PopupPanels;
using GameCore.Tutorial;
using PopupSystem;
using VelnorHttpService.Velnor.LeaderBoarService;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>What the battle page looks like.</summary>
public sealed partial class MainPanel
{
    public static readonly string[] Needs =
        ["pictures/icons", "pictures/avatars/knight", .. ArenaMainsceneWidget.Needs, .. ChestPictures.All];

    const float LongestPing = 400;

    /// <summary>
    /// Looked up anew on each use. The buttons call it inside lambdas, so it is read when they are
    /// pressed; during Build the strip has not yet been put into the scene.
    /// </summary>
    static UIFitAndSlideController Menu => UIFitAndSlideController.Instance;

    public static MainPanel Build(Alerts alerts)
    {
        var page = new MainPanel { PanelName = "MainPanel" };
        // The three buttons of this row share the 1080: 24 to 232, 260 to 820 and 848 to 1056,
        // with gaps of 28.
        page.battleButton = Button("Menu.Battle", Looks.Sun with { RimWidth = 8 }, TutorialManager.StartBattle, Letters.Battle)
            .Sounding(SoundType.BattleButton).Named("Battle").At(260, 1196, 560, 172);
        page.dailyRewardButton = SideButton("gift", "Menu.Daily", () => Menu.OpenDailyRewardPopup());
        var journey = SideButton("journey", "Menu.Journey", () => Menu.OpenKingsJourneyPopup()).At(24, 1208, 208, 156);
        // The extra layer is needed because SetDailyRewardActivity switches off the button's
        // parent. Without it, that would hide the whole group at the bottom.
        var daily = Layer("Daily", page.dailyRewardButton.Stretch()).At(848, 1208, 208, 156);
        journey.With(Mark(out alerts.KingsJourneyAlertIcon));
        page.dailyRewardButton.With(Mark(out alerts.DailyRewardAlertIcon));

        // ProfileBar also sets profileBar and topTrophyPos on the page, which
        // RewardTrophyAnimation needs as the counter to release and the place to fly to.
        var (profile, tools, pass) = (ProfileBar(page, alerts), Tools(alerts), CrownPassSegment.Build(alerts));
        var chests = ChestAreaController.Build();
        var arena = ArenaMainsceneWidget.Build(() =>
        {
            Open(ArenaPopupPanel.Key);
            AnalyticManager.ScreenEvent.HandleMainTrophyArenaModalOpen();
        });
        // Five trophies in a zigzag around the middle: x runs from -260 to 260 in steps of 130,
        // and the second and fourth are shifted by 40. RewardTrophyAnimation goes through the
        // children of this layer, so anything added here would fly as well.
        page.animationTrophyParent = Layer("Trophies", [.. Enumerable.Range(0, 5).Select(i =>
            Icon("trophy", 130).Pin(new(0.5f), (i - 2) * 130, 40 * (i % 2), 130, 130))]).Hidden();
        // Must be filled before the page is created, since PrepareIntro moves these parts from
        // their final places. Groups without an AnimType slide in by their vector. For the daily
        // reward it is the layer that opens, not the button.
        page.oneShotAnimGroups =
        [
            new(profile) { AnimationVector = new(0, 500) },
            new(tools) { AnimationVector = new(0, 500) },
            new(pass) { AnimationVector = new(0, 500), Time = 0.4f },
            new(journey.Self) { AnimType = MainPanelAnimType.SlideOpen },
            new(daily) { AnimType = MainPanelAnimType.SlideOpen },
            new(chests) { AnimationVector = new(0, -600), Time = 0.36f },
            new(page.battleButton.Self) { AnimType = MainPanelAnimType.Jump },
        ];
        Layer("MainPanel", page, Upright(
            Layer("Top", profile, tools, pass, new TrainingProgressBar().At(300, 420, 480, 110),
                IconButton("podium", Looks.Pale, () => Menu.OpenLeaderBoardPopup()).Named("Leaderboard").At(24, 420, 118, 118),
                LetterButton(), new PingController(LongestPing, ToBackend).Pin(new(1, 1), -20, -560, 150, 66), OfferMainBadge.Build().At(24, 560, 118, 126)),
            BottomGroup(arena, journey, daily, page.battleButton, chests), page.animationTrophyParent));
        return page;
    }

    /// <summary>As high as the screen; on a broad one smaller, so that the island has its place there too.</summary>
    public static SceneObject Upright(params ReadOnlySpan<IScenePart?> parts)
    {
        // The height is divided by the scale because LocalScale multiplies it again. On a screen
        // of 1600 by 1920 with a scale of 0.8 the page is 1620 high and appears as 1296, which is
        // 1080 * 1920 / 1600.
        var (screen, scale) = (Screen.Current.Size, Portraits.PageScale);
        var page = new SceneObject("Upright").Pin(new(0.5f), 0, 0, 1080, 1080 * screen.Y / screen.X / scale).With(parts);
        page.LocalScale = new(scale);
        return page;
    }

    /// <summary>Keeps its distance from the lower edge on longer screens; places in it count as on the usual one.</summary>
    public static SceneObject BottomGroup(params ReadOnlySpan<IScenePart?> parts) =>
        new SceneObject("Bottom").Pin(new(0.5f, 0), 0, 0, 1080, 1920).With(parts);

    static SceneObject ProfileBar(MainPanel page, Alerts alerts)
    {
        var (trophies, name) = (Label("", 46), Label("Menu.Guest", 42));
        (name.Align, name.MinFontSize) = (TextAlign.Left, 26);
        // The knight stays until ShowProfileInfo finds an avatar of the player's own.
        var face = new Image { Sprite = World.Current.Content.Find<Sprite>("pictures/avatars/knight"), KeepsAspect = true, CatchesInput = false }.Stretch();
        // The bar gets its texts and face before it joins the button below, because its OnCreated
        // already writes to them.
        var bar = page.profileBar = new() { trophyCountText = new(trophies), userNameText = name, face = face };
        var cup = Icon("trophy", 94);
        page.topTrophyPos = cup.Self;
        return Button(Looks.Paper with { Radius = 36, Rim = Color.White, RimWidth = 5, LipHeight = 0 }, OpenProfilePopup.OpenProfile,
            bar, bar.trophyCountText,
            Plate(Looks.Own with { Radius = 22 }, Layer("Face", new Mask { Radius = 22 }, face)).At(16, 12, 88, 88),
            name.Pin(new(0, 0.5f), 124, 4, 236, 64), Row(4, cup, trophies).Pin(new(1, 0.5f), -40, 2),
            Mark(out alerts.PlayerNameAlertIcon)).Named("Profile").At(24, 156, 620, 112).Self;
    }

    static SceneObject Tools(Alerts alerts) => Layer("Tools",
        IconButton("friends", Looks.Sky, () => Menu.OpenSocialPopup()).Named("Friends").At(668, 156, 118, 112),
        IconButton("sign_gear", Looks.Sky, OpenSettings).Sounding(SoundType.SettingsPopupOpening)
            .With(Mark(out alerts.SettingsAlertIcon)).Named("Settings").At(803, 156, 118, 112),
        IconButton("sign_menu", Looks.Sky, () => Open(HamburgerMenuPopup.Key)).Named("More").At(938, 156, 118, 112));

    static ModifiedButton LetterButton()
    {
        // One badge serves twice: the manager gets it with its count text, and the button carries
        // it, hidden at first.
        var unread = Badge("", out var count).Pin(new(1, 1), 14, 14).Hidden();
        return IconButton("sign_mail", Looks.Pale, () => Menu.OpenInbox()).Tinted(Palette.Violet).Named("Inbox").At(938, 420, 118, 118)
            .With(new InboxButtonAndNotificationManager { notificationBubbles = [unread], notificationCountTexts = [count] }, unread);
    }

    /// <summary>Who plays without a network has the backend on his own machine.</summary>
    static float ToBackend() =>
        Device.Current.Reachability == Reachability.None ? 0 : ServiceInfoService.Instance?.GetPing() ?? 0;

    static void OpenSettings()
    {
        Open(SettingsPopupPanel.Key);
        MainScenePanelAnalyticsEvent.Instance.SettingsOpenAnalyticsEvent();
    }

    /// <summary>
    /// The result is dropped, so callers go on without waiting for the popup.
    /// </summary>
    static void Open(string popup) => _ = PopupManager.Show<APopupPanel>(popup);

    static ModifiedButton SideButton(string icon, string words, Action onPress) =>
        Button(Looks.Pale, onPress, Icon(icon, 118).Pin(new(0.5f, 1), 0, 30, 118, 118), Label(words, 32).Pin(new(0.5f, 0), 0, 8)).Named(words);

    /// <summary>A mark that is shown when something waits there.</summary>
    public static SceneObject Mark(out SceneObject? icon) => icon = Badge("!", out _).Pin(new(1, 1), 14, 14).Hidden();
}
