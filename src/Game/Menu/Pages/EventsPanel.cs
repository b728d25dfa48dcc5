/*
 * Builds the capture mode's page and runs its countdown and battle button. The countdown is worked
 * out at the start and again whenever the strip slides here; it doesn't tick in between. The
 * button stays busy until MainPanel reports its connection as completed or failed, or raises
 * CaptureAreaButtonActivity. A tap sets the game mode first and then starts matchmaking with it.
 */
using Engine.Interface;
using PanelSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The page of the capture mode. Its battle opens with the one of the battle page.</summary>
public sealed class EventsPanel : AutoSingleton<EventsPanel>
{
    /// <summary>
    /// The camera looks across the field from the side: the player's units stand at negative Z, the
    /// foes at positive Z, turned about 180 degrees to face them.
    /// </summary>
    public static readonly FieldView.Scene Field = new("capture", "brazil", GameMode.CaptureArea, new(14.2f, 9, 0), new(25, -90, 0), 55,
        new("BazookaTroop", -1.8f, -5.4f, 30), new("Ozuren", -1, -3.7f, 20), new("Mrs_Blaster", 1.6f, -5, 20),
        new("Knight", 2.2f, -3, 10), new("Wasp", -4.5f, -3.2f, 0, Y: 2.4f),
        new("Knight", -1, 3.6f, 190, true), new("BazookaTroop", -1.8f, 5.4f, 200, true), new("Ozuren", 2.2f, 3.2f, 190, true),
        new("MiningMech", 1.6f, 5.2f, 190, true), new("Wasp", -4.5f, 3.2f, 180, true, 2.4f))
    {
        Prop = "tower_construction", Margins = (320, 200),
    };

    static readonly ShapeLook rays = new("#FFFFFF38", "#FFFFFF00", 0) { Focus = Vector2.Zero, Rays = 18 };

    public ModifiedButton captureAreaBattleButton = null!;
    public Text eventsCounterText = null!;

    /// <summary>
    /// Both are remembered so that each handler is taken off the same object that it was put on.
    /// </summary>
    UIFitAndSlideController? pages;
    MainPanel? gate;

    public static UIPanel Build()
    {
        var events = new EventsPanel { eventsCounterText = Label("", 40, Letters.Light) };
        // The mode travels with the button as a BattleButtonController, which the click handler
        // requires.
        events.captureAreaBattleButton = Button("Menu.Battle", Looks.Sun with { RimWidth = 8 }, events.OnCaptureAreaBattleButtonClick, Letters.Battle)
            .Sounding(SoundType.BattleButton).With(new BattleButtonController { GameModeSelect = GameMode.CaptureArea })
            .Named("Capture").At(200, 1452, 680, 200);
        var panel = new ObjectivePanel { PanelName = "EventsPanel" };
        Layer("EventsPanel", panel, events,
            new TurningRays(rays) { CatchesInput = false }.Pin(new(0.5f), 0, 0, 2600, 2600),
            FieldView.Build(Field, UIFitAndSlideController.Events),
            MainPanel.Upright(
                Label("Events.Capture", 176, Letters.Banner).Pin(new(0.5f, 1), 0, -186),
                Label("Events.CaptureWords", 44, Letters.Outlined).Pin(new(0.5f, 1), 0, -412),
                Plate(Looks.Dusk, Row(16, Icon("sign_clock", 56), events.eventsCounterText).Pin(new(0.5f), 0, 0)).Pin(new(0.5f, 1), 0, -508, 460, 88),
                MainPanel.BottomGroup(events.captureAreaBattleButton)));
        return panel;
    }

    /// <summary>The event ends with the month, and the next one begins.</summary>
    static DateTime End(DateTime now) => new DateTime(now.Year, now.Month, 1).AddMonths(1);

    protected override void OnStart()
    {
        pages = UIFitAndSlideController.Instance;
        pages.OnSlidedToEventsPanel += EventsCounter;
        EventsCounter();
    }

    protected override void OnEnabled()
    {
        gate = MainPanel.Instance;
        if (gate is not null) gate.CaptureAreaButtonActivity += SetCaptureAreaBattleButton;
        // The event isn't heard while the page is switched off, so the present state is read on
        // each return.
        SetCaptureAreaButtonForWebSocket();
    }

    protected override void OnDisabled()
    {
        if (gate is not null) gate.CaptureAreaButtonActivity -= SetCaptureAreaBattleButton;
    }

    protected override void OnDestroyed()
    {
        // Still null if the page is destroyed before OnStart has run.
        if (pages is not null) pages.OnSlidedToEventsPanel -= EventsCounter;
    }

    public void EventsCounter()
    {
        var now = World.Time.UtcNow.ToLocalTime();
        eventsCounterText.Localized = Left(End(now) - now);
    }

    /// <summary>
    /// Days and Hours are the whole parts of the span: 26 hours give D = 1 and H = 2, while 50
    /// minutes give H = 0.
    /// </summary>
    public static LocalizedText Left(TimeSpan left) => left.Days <= 0
        ? new("Events.EndsInHours") { ["H"] = left.Hours } : new("Events.EndsInDays") { ["D"] = left.Days, ["H"] = left.Hours };

    public void SetCaptureAreaBattleButton() => SetButton(isOpen: true);

    public void SetCaptureAreaButtonForWebSocket() => SetButton(IsReadyForActive());

    /// <summary>
    /// A failed connection opens the button just as a completed one does; only a gate that has
    /// neither yet keeps it busy. Without a MainPanel there is nothing to wait for.
    /// </summary>
    public bool IsReadyForActive() => gate is null or { WebSocketConnectionFailed: true } or { WebSocketConnectionComplated: true };

    public void SetButton(bool isOpen) => captureAreaBattleButton.Self.GetBelow<ButtonFace>()!.IsBusy = !isOpen;

    public void OnCaptureAreaBattleButtonClick()
    {
        // This writes CurrentGameMode, which the next line reads; in the other order the battle
        // would start in whichever mode was chosen last.
        captureAreaBattleButton.Self.Require<BattleButtonController>().SelectGameMode();
        MatchmakingManager.StartBattleMatchmaking(GameModeManager.CurrentGameMode);
    }
}
