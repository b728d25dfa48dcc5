using System.Diagnostics;
using Engine.Interface;
using Game.Tests.BackendClient;
using GameCore;
using GameCore.Multiplayer;
using GameCore.UI;
using GameData;
using VelnorHttpService;
using GameMode = GameCore.Multiplayer.GameMode;

namespace Game.Tests.Matches.Finding;

/// <summary>From the menu to a match: a whole game, a whole match server, and a real backend between them.</summary>
public sealed class SearchTests : IDisposable
{
    readonly string backend;
    readonly OnlineWorld game = new(null, [], isHeadless: false);
    readonly CancellationTokenSource stop = new();
    Task server = Task.CompletedTask;

    public SearchTests(StartedBackend backend)
    {
        this.backend = backend.Folder;
        game.world.Run(() => LocalBackend.Current.Folder = backend.Folder);
        game.world.Slot<Screen>().Size = new(1080, 1920);
        GameProgram.Start(game.world);
        game.Until(() => game.world.Scenes.Active.Name == MainScene.Definition.Name);
    }

    public void Dispose()
    {
        stop.Cancel();
        server.Wait();
        game.Dispose();
    }

    void StartServer() => server = Task.Run(() =>
    {
        using var world = new World(new()
        {
            Arguments = ["-batchmode", "-nographics", "--backend", Path.Combine(backend, BackendKeys.File)],
        })
        { IsRealTime = true };
        GameProgram.Start(world);
        for (var last = Stopwatch.GetTimestamp(); !world.IsQuitting && !stop.IsCancellationRequested; Thread.Sleep(5))
        {
            var now = Stopwatch.GetTimestamp();
            world.Frame(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
        }
    });

    void Tap() => game.world.Run(() => MatchmakingManager.StartBattleMatchmaking(GameMode.Clash));

    T Ask<T>(Func<T> question)
    {
        var answer = default(T)!;
        game.world.Run(() => answer = question());
        return answer;
    }

    [Fact]
    public void One_tap_leads_to_a_match_with_the_players_own_deck_and_back_to_the_menu()
    {
        StartServer();
        Tap();
        Tap();
        game.Until(() => ClientMatchManager.InstanceExists && SceneSetupManager.CurrentInstance.StartGameSetupCompleted);
        Assert.Equal([Name, null], Ask(() => ClientPlayerManager.PlayerInfos.Select(player => player.IsBot ? null : player.Name)));
        Assert.Equal(Ask(() => UserCardManager.Instance!.GetChosenDeck()), Ask(() => ClientPlayerManager.Deck));
        Assert.False(Ask(() => MatchmakingManager.InstanceExists || MatchmakingManager.InterruptedGameExist));

        game.world.Run(ClientMatchManager.ResetConnectionAndGoToMainmenu);
        game.Until(() => game.world.Scenes.Active.Name == MainScene.Definition.Name);
        game.Until(() => server.IsCompleted); // nobody is left
    }

    string Name => Ask(() => RuntimeData.Instance!.Name);

    [Fact]
    public void Who_finds_no_server_is_told_so_and_can_go_back()
    {
        game.world.Run(static () => GeneralSettings.Instance.ClientMatchmakingTimeout = 1);
        Tap();
        game.Until(static () => MatchmakingAnimations.Instance?.Search.Self.Find("Retry") is { Active: true });
        Assert.False(Ask(() => Network.Current.IsRunning || MatchmakingManager.InstanceExists));
        Tap();
        game.Until(static () => Network.Current.IsRunning);
        game.world.Run(static () => MatchmakingManager.Instance!.CancelMatchmaking());
        Assert.False(Ask(() => Network.Current.IsRunning || MatchmakingAnimations.Instance is not null));
    }
}
