using Backend.Storage;
using Microsoft.Data.Sqlite;
using Microsoft.EntityFrameworkCore;
using VelnorHttpService;

namespace Workbench.Play;

/// <summary>A scripted newcomer plays; then the backend tells his story, from the events that it was told.</summary>
static class EventBench
{
    /// <summary>What he does, in this order. Between two steps more may happen.</summary>
    static readonly string[] steps =
    [
        EventNames.Register.Anonymous, EventNames.Common.FirstOpen, EventNames.Login.Anonymous, EventNames.ScreenView.Splash,
        EventNames.ScreenView.SplashExit, EventNames.ScreenView.GameScene, EventNames.Battle.Start,
        EventNames.Tutorial.FirstStepIngameMatchStart, EventNames.Tutorial.FirstStepIngameClickFirstText,
        EventNames.Tutorial.FirstStepIngameDragFirstUnit, EventNames.Tutorial.FirstStepIngameDragSecondUnit,
        EventNames.Tutorial.FirstStepIngameDragThirdUnit,
        EventNames.Tutorial.FirstStepIngameDestroyFirstTower, EventNames.Battle.End, EventNames.Tutorial.FirstStepIngameMatchComplete,
        EventNames.ButtonClick.GameEndGame, EventNames.ScreenView.Main, EventNames.Tutorial.FirstStepMenuClickChestSlot,
        EventNames.Tutorial.FirstStepMenuClickStartUnlock, EventNames.Tutorial.FirstStepMenuOpenFirstChest,
        EventNames.Tutorial.FirstStepMenuOpenVevovuTab, EventNames.Tutorial.FirstStepMenuOnClickCardDetail,
        EventNames.Tutorial.FirstStepMenuCardLevelUpCompletionClick, EventNames.Tutorial.FirstStepMenuCardLevelUpSeqStart,
        EventNames.Tutorial.FirstStepMenuCardLevelUpSeqComplete, EventNames.ScreenView.MainExit,
        EventNames.Tutorial.SecondStepIngameMatchStart, EventNames.Tutorial.SecondStepIngameMatchComplete,
        EventNames.Tutorial.SecondStepIngameEndMatch, EventNames.ScreenView.Main,
        EventNames.Tutorial.SecondStepMenuClickChestSlot, EventNames.Tutorial.SecondStepMenuClickStartUnlock,
        EventNames.Battle.Request, EventNames.ButtonClick.MainBattle, EventNames.Matchmaking.StartZarn,
        EventNames.Matchmaking.ZarnStartDone, EventNames.Matchmaking.EnterBotMatch, EventNames.Matchmaking.AvailableServerFound,
        EventNames.Matchmaking.JoinAvailableSession, EventNames.Matchmaking.MatchMakingCompleted,
        EventNames.Matchmaking.LoadGameScene, EventNames.Match.Play001, EventNames.Matchmaking.StartMatch,
        EventNames.Battle.Start, EventNames.Battle.End, EventNames.ButtonClick.GameEndGame, EventNames.ScreenView.Main,
    ];

    public static void Run(Arguments arguments)
    {
        var folder = "";
        using (var game = new PlayedGame(arguments))
        {
            PlayBench.Play(arguments, game, isNew: true, battles: 1);
            game.World.Run(() => folder = LocalBackend.Current.Folder!);
        }
        var story = Read(folder);
        foreach (var evnt in story)
            Console.WriteLine($"{evnt.At:HH:mm:ss.fff} {evnt.Role,-6} {evnt.Service,-11} {evnt.Name} {evnt.Details}");
        Check(story);
    }

    static List<PlayerEvent> Read(string folder)
    {
        var file = new SqliteConnectionStringBuilder
        {
            DataSource = Path.Combine(folder, "backend.db"), Mode = SqliteOpenMode.ReadOnly,
        };
        using var db = new BackendDb(new DbContextOptionsBuilder<BackendDb>().UseSqlite($"{file}").Options);
        return [.. db.PlayerEvents.AsNoTracking().OrderBy(evnt => evnt.At).ThenBy(evnt => evnt.Id)];
    }

    static void Check(List<PlayerEvent> story)
    {
        var names = story.Where(static evnt => evnt is { Role: "player", Service: "game" }).Select(static evnt => evnt.Name).ToList();
        var at = 0;
        var missing = new List<string>();
        foreach (var step in steps)
        {
            var found = names.IndexOf(step, at);
            if (found < 0) missing.Add(step);
            else at = found + 1;
        }
        var doubles = story.Count - story.DistinctBy(static evnt => (evnt.PlayerId, evnt.EventId)).Count();
        Console.WriteLine($"{story.Count} events, {doubles} of them twice; {steps.Length - missing.Count} of {steps.Length} steps in their order");
        if (missing.Count > 0 || doubles > 0) throw new InvalidOperationException($"Missing: {string.Join(", ", missing)}");
    }
}
