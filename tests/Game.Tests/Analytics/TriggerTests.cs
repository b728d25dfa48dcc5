using Game.Analytics;
using Game.Tests.BackendClient;
using GameCore.Tutorial;
using VelnorHttpService;

namespace Game.Tests.Analytics;

/// <summary>When screens and lessons report something.</summary>
public class TriggerTests : TestWorld
{
    List<string> Told(Action act)
    {
        var told = new List<string>();
        world.Run(() =>
        {
            var before = AnalyticsQueue.Current.Waiting.Length;
            act();
            told.AddRange(AnalyticsQueue.Current.Waiting.Skip(before).Where(static one => one.Service == "game").Select(static one => one.Name));
        });
        return told;
    }

    [Fact]
    public void Only_another_page_is_news()
    {
        var tabs = new VevovuTabAnalyticsEvent();
        Assert.Equal(["sv_main_tab_vevovu_tab_decks", "sv_main_tab_vevovu_tab_skins", "sv_main_tab_vevovu_tab_decks"], Told(() =>
        {
            tabs.DecksOpenAnalyticsEvent();
            tabs.DecksOpenAnalyticsEvent();
            tabs.SkinsOpenAnalyticsEvent();
            tabs.DecksOpenAnalyticsEvent();
        }));
        Assert.Equal(["sv_main_tab_shop", "sv_main_tab_battle"], Told(static () =>
        {
            foreach (var page in (int[])[2, 0, 0, 7, 2]) MainScenePanelAnalyticsEvent.Instance.PanelAnalyticsEvent(page);
        }));
    }

    [Fact]
    public void A_newcomer_s_deeds_are_told_once_and_only_while_he_is_taught()
    {
        Assert.Equal(["tut_sf_mclick_chest_slot", "tut_sf_menu_open_first_chest"], Told(static () =>
        {
            TutorialManager.CurrentTutorial = TutorialTypes.Tutorial2;
            foreach (var isTaught in (bool[])[true, true, false])
            {
                TutorialManager.IsTutorialActive = isTaught;
                MainSceneAnalyticsEvent.Instance.TutorialAnalyticEvents(MenuDeed.OpenChestSlot);
            }
            TutorialManager.IsTutorialActive = true;
            MainSceneAnalyticsEvent.Instance.TutorialAnalyticEvents(MenuDeed.OpenChest);
        }));
    }

    [Theory]
    [InlineData(TutorialTypes.Tutorial1, 8)]
    [InlineData(TutorialTypes.Tutorial2, 3)]
    [InlineData(TutorialTypes.Tutorial3, 7)]
    [InlineData(null, 0)]
    public void Each_lesson_tells_its_own_story_once(TutorialTypes? lesson, int count)
    {
        var told = Told(() =>
        {
            (TutorialManager.CurrentTutorial, TutorialManager.IsTutorialActive) = (lesson, lesson is not null);
            foreach (var moment in Enum.GetValues<LessonMoment>())
                for (var i = 0; i < 2; i++) TutorialAnalyticsEvent.Instance.TutorialStepAnalyticsEvent(moment);
        });
        Assert.Equal(count, told.Distinct().Count());
        Assert.Equal(count, told.Count);
    }

    [Fact]
    public void The_wait_for_a_match_is_measured()
    {
        world.Advance(5);
        var waiting = world.Spawn(new("Waiting") { new MatchMakingAnalyticsEvent() });
        world.Advance(2);
        Assert.Equal(["loadtime_mm", "sv_mm_exit"], Told(waiting.Destroy));
        Assert.Equal(2, world.Run(static () => AnalyticsQueue.Current.Waiting.Single(static one => one.Value is not null).Value!.Value), 0.1);
    }

    [Fact]
    public void The_match_that_begins_is_counted_too()
    {
        using var server = new ScriptedServer { Answer = static _ => ScriptedServer.Ok("""{"result":{"TotalMatchStart":4}}""") };
        using var game = new OnlineWorld();
        game.world.Run(() =>
        {
            HttpUtils.VEVOVU_BASE_URL = server.Url;
            HttpUtils.SetToken("secret");
        });
        game.world.Spawn(new("Battle") { new TotalMatchAnalyticsEvent() });
        game.world.Advance(1);
        game.Until(static () => AnalyticsQueue.Current.Waiting.Length > 0);
        game.world.Run(static () => Assert.Equal("match_play_5", AnalyticsQueue.Current.Waiting[^1].Name));
    }

    [Theory]
    [InlineData(1, "match_play_1")]
    [InlineData(4, null)]
    [InlineData(100, "match_play_100")]
    [InlineData(101, null)]
    public void First_and_round_matches_are_milestones(int match, string? name) =>
        Assert.Equal(name is null ? [] : [name], Told(() => TotalMatchAnalyticsEvent.EventOf(match)?.Invoke()));
}
