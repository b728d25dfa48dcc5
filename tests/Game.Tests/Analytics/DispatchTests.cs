using Game.Analytics;
using GameCore;
using GameData.Analytics;
using VersionSystem;
using static AnalyticManager;

namespace Game.Tests.Analytics;

/// <summary>Who is told of an event, in which order and form.</summary>
public class DispatchTests
{
    static List<string> Told(Action report, params string[] switches)
    {
        using var world = new World(new() { Arguments = switches });
        world.DefineSettings<AnalyticManager>();
        List<string> told = [];
        world.Run(() =>
        {
            report();
            told = [.. AnalyticsQueue.Current.Waiting.Select(Line)];
        });
        return told;
    }

    static string Line(AnalyticsEvent evnt) =>
        $"{evnt.Service} {evnt.Name}{List(evnt.Properties)}{List(evnt.PartnerProperties)}"
        + $"{(evnt.Value is { } value ? FormattableString.Invariant($" = {value}") : "")}"
        + $"{(evnt.Revenue is { } paid ? FormattableString.Invariant($" = {paid} {evnt.Currency}, {evnt.TransactionId}") : "")}";

    static string List(Dictionary<string, object>? properties) =>
        properties is null ? "" : $" [{string.Join(", ", properties.Select(one => $"{one.Key}: {one.Value}"))}]";

    public static TheoryData<Action, string[]> Events => new()
    {
        { ScreenEvent.HandleMainScreenEnterEvent,
            [$"attribution {CadrelEvents.ScreenView.Main}", "product [Orvane] sv_main", "game sv_main"] },
        { () => LoadTimeEvent.HandleSplashToMainScreen(2.5f),
            [$"attribution {CadrelEvents.LoadTime.SplashSceneToMainScene} [time: 2.5]",
                "product [Orvane] loadtime_ss_mainscreen", "game loadtime_ss_mainscreen = 2.5"] },
        { () => ButtonClickEvent.MainChestSlot("2"),
            [$"attribution {CadrelEvents.ButtonClick.MainChestSlot} [index: 2]",
                "product [Orvane] btn_main_chestslot_", "game btn_main_chestslot_2"] },
        { () => ChestEvent.HandleChestOpen(7),
            ["game trophy_chest_open_7", $"attribution {CadrelEvents.Chest.ChestOpenNth} [chestIndex: 7]",
                "product [Orvane] trophy_chest_open_"] },
        { Matchmaking.HandleStartZarn, ["product [Orvane] mm_start_zarn", "game mm_start_zarn"] },
        { () => Matchmaking.HandlePlayFabActiveRegionNameAndPing("EastUs", 84),
            ["product [Orvane] mm_regn_name_ping [mm_active_regn_name: EastUs, mm_active_regn_ping: 84]",
                "game mm_regn_name_ping"] },
        { TutorialEvent.HandleThirdStepMenuClickThirdText,
            [$"attribution {CadrelEvents.Tutorial.ThirdStepMenuClickThirdText}",
                "product [Orvane] tut_st_mclick_third_text", "social tut_st_mclick_third_text",
                "game tut_st_mclick_third_text"] },
        { () => LevelUpTrackingEvent.HandleUnitLevelUp("Knight", "3", "4"), ["product [Orvane] Knight_lvl_up_3->4"] },
        { () => AnalyticManager.Instance.HandleBattleStateEvent(BattleState.battle_win, "17"),
            [$"attribution {CadrelEvents.Battle.State} [Battle State: battle_win] [Battle State: battle_win]",
                "product [Orvane] battle_zarn_state", "product [Orvane] battle_win",
                $"attribution {CadrelEvents.Battle.Win}", "social battle_win [user_id: 17]",
                "game battle_win [user_id: 17]"] },
        { () => AnalyticManager.Instance.HandleLoginEvent("17", AuthMethod.Google),
            [$"attribution {CadrelEvents.Login.Google} [user_id: 17] [user_id: 17]", "product [Orvane] login_google",
                $"attribution {CadrelEvents.Login.Default} [user_id: 17] [user_id: 17]",
                "social login [user_id: 17]", "social login_google [user_id: 17]",
                "game login [user_id: 17]", "game login_google [user_id: 17]"] },
        { () => AnalyticManager.Instance.HandleRevenueEvent(4.999m, "EUR", "order", "gems"),
            [$"attribution {CadrelEvents.Revenue.EventRevenue} = 4.999 EUR, order", "product [Orvane] event_revenue",
                "game purchase [type: General, item: gems, cart: shop] = 499"] },
    };

    [Theory]
    [MemberData(nameof(Events))]
    public void Every_service_is_told_in_its_own_words(Action report, string[] told) =>
        Assert.Equal(told, Told(report));

    [Fact]
    public void A_service_that_fails_ends_the_event_for_those_behind_it()
    {
        using var world = new World();
        var log = new List<string>();
        world.Logger.Written += line => log.Add(line.Text);
        world.Run(() =>
        {
            AnalyticsServices.Current.Product = new ProductReporter { Fails = true };
            MatchEvent.HandleMatchPlay001();
            Assert.Equal("attribution", Assert.Single(AnalyticsQueue.Current.Waiting).Service);
            ChestEvent.HandleChestOpen(1);
            Assert.Equal(["attribution", "game", "attribution"],
                AnalyticsQueue.Current.Waiting.Select(evnt => evnt.Service));
        });
        Assert.Equal(
        [
            "AnalyticsManager Error: HandleMatchPlay001 - The product service fails.",
            "AnalyticsManager Error: HandleChestOpen - The product service fails.",
        ], log);
    }

    [Fact]
    public void Events_of_one_player_never_leave_as_another_ones()
    {
        var queue = new AnalyticsQueue();
        queue.Open("game", "");
        string Taken(string player) => string.Join(' ', queue.Take(9, player).Select(static evnt => evnt.Name));
        queue.Add(new() { Service = "game", Name = "first" });
        queue.Sign("Mara"); // another one signs in
        queue.Add(new() { Service = "game", Name = "second" });
        queue.Sign("Nils");
        Assert.Equal("second", Taken("Nils"));
        Assert.Equal("first", Taken("Mara"));
    }

    [Fact]
    public void However_long_the_backend_is_away_the_latest_events_are_kept_and_no_more()
    {
        var queue = new AnalyticsQueue();
        queue.Open("game", "");
        void Add(int count)
        {
            for (var i = 0; i < count; i++) queue.Add(new() { Service = "game", Name = $"{i}" });
        }
        Add(9000);
        var leaving = queue.Take(3000, "");
        Add(4000);
        queue.Return(leaving); // in vain
        Assert.Equal("3999", queue.Waiting[^1].Name);
        Assert.InRange(queue.Waiting.Length, 4000, 5000);
    }

    [Theory]
    [InlineData(ReleaseCycleType.Live, "attribution app production", "product live")]
    [InlineData(ReleaseCycleType.Internal, "attribution app sandbox", "product internal")]
    [InlineData(ReleaseCycleType.OpenBeta, "attribution app sandbox")]
    public void Makers_and_testers_are_not_counted_among_the_players(ReleaseCycleType build, params string[] projects)
    {
        using var world = new World();
        world.DefineSettings<VersionSettings>();
        world.Run(() =>
        {
            VersionSettings.Instance.CurrentBuildType = build;
            new CadrelManager { AppToken = "app" }.StartService();
            new OrvaneManager { LiveApiKey = "live", InternalApiKey = "internal" }.StartService();
            ScreenEvent.HandleMainScreenEnterEvent();
            Assert.Equal(projects, AnalyticsQueue.Current.Take(9, "").Select(static evnt => $"{evnt.Service} {evnt.Project}"));
        });
    }

    [Fact]
    public void A_match_server_is_no_player()
    {
        var told = Told(() =>
        {
            CommonVars.IsServer = true;
            var analytics = AnalyticManager.Instance;
            analytics.HandleFirstOpenEvent();
            analytics.HandleLoginEvent("17", AuthMethod.Anonymous);
            analytics.HandleLevelUpEvent(3);
            analytics.HandleBattleDisconnectEvent();
        });
        Assert.Equal(["game", "attribution", "product"], told.Select(line => line.Split(' ')[0]));
    }

    [Fact]
    public void Events_are_only_recorded_while_the_game_is_edited()
    {
        List<string> records = [];
        Assert.Empty(Told(() =>
        {
            ScreenEvent.HandleMainScreenEnterEvent(); // nobody records yet
            AnalyticsTextRecordManager.Instance!.enableRecord = true;
            LoadTimeEvent.HandleMatchmakingToGameScreen(1.5f);
            ButtonClickEvent.VevovuCardInfo("Knight");
            AnalyticManager.Instance.HandleRegisterEvent("17", AuthMethod.Google);
            records = [.. AnalyticsTextRecordManager.Instance.Events.Select(one => one.EventString)];
        }, "--editor"));
        Assert.Equal(["loadtime_mm, event_time_value = 1.5", "btn_vevovu_cinfo_ event_card_value = Knight",
            "register", "register_google"], records);
    }
}
