namespace GameCore.Multiplayer;

/// <summary>The scene in which a match server waits for its services.</summary>
public static class HeadlessMainScene
{
    public const string Name = "AutoStartServer";

    public static void Define(World world) => world.Scenes.Define(Name, static () =>
        [new("Server") { new PlayFabHeadlessServer(), new PlexoMatchmakingMenu(), new SessionPublisher() }]);
}

/// <summary>Sees to the players once the server's session is theirs to find.</summary>
public sealed class MatchmakingSceneServerController : Scenelet
{
    protected override void OnStart()
    {
        if (Architecture.IsStandaloneServer) ServerPlayerManager.Initialize();
    }
}
