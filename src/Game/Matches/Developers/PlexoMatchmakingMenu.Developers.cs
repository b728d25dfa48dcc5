using System.Diagnostics;
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;
using static GameCore.UI.DevelopersPage;

namespace GameCore.Multiplayer;

/// <summary>For developers, who start servers by hand and choose the one to play on.</summary>
public sealed partial class PlexoMatchmakingMenu
{
    static readonly string[] listingModes = ["Live", "Dev.", "Local"];

    SceneObject? listParent, serverListWindow;
    IReadOnlyList<NetworkSession>? shown;
    GameMode mode;

    public bool PlayWithBotChecked { get; private set; }

    public static SceneObject Build()
    {
        var (menu, list) = (new PlexoMatchmakingMenu(), Column(12));
        var window = Scroll(list).Pin(new(0.5f, 0), 0, 0, 940, 560).Self.Hidden();
        (menu.listParent, menu.serverListWindow) = (list, window);
        var modes = Tabs(index => menu.mode = (GameMode)index, Enum.GetNames<GameMode>()).Sized(560, 84);
        var listing = Tabs(static index => MatchmakingManager.CurrentServerListingMode = (ServerListingMode)index, listingModes).Sized(640, 84);
        listing.Chosen = (int)MatchmakingManager.CurrentServerListingMode;
        var channel = Input($"{MatchmakingManager.MyDevChannel}", 4, static text =>
            MatchmakingManager.MyDevChannel = int.TryParse(text, out var number) ? number : 0).Sized(240, 92);
        var tests = new DebuggerUIReferences { serverTestButtons = [Line("Listing", listing), Line("Channel", channel)] };
        return Layer("Servers", menu, tests,
            Column(14, Line("Mode", modes), Line("With bot", Toggle(false, isOn => menu.PlayWithBotChecked = isOn)),
                Line("Test servers", Toggle(DebuggerUIReferences.ShowServerButtons, tests.OpenTestButtons)),
                tests.serverTestButtons[0], tests.serverTestButtons[1],
                Row(Button("Start server", Looks.Sky, StartServerProcess, 32), Button("List servers", Looks.Leaf, menu.ListServers, 32),
                    Button("Close", Looks.Pale, menu.CloseServerListWindow, 32))).Pin(new(0.5f, 1), 0, 0),
            window);
    }

    /// <summary>
    /// A process of its own, as the backend would start it, in this developer's listing mode and channel. It ends when
    /// nobody comes.
    /// </summary>
    static void StartServerProcess()
    {
        var backend = LocalBackend.Current;
        if (backend is not { Folder: { } folder, MatchServer: { } program })
        {
            Notice.Show("There is no backend on this machine", "sign_cross");
            return;
        }
        var start = new ProcessStartInfo(program, ["-batchmode", "-nographics", "--backend", Path.Combine(folder, BackendKeys.File)]);
        start.Environment[MatchServerEnvironment.Name] = $"{RuntimeData.Instance!.Name} {World.Current.Random.Range(100, 1000)}";
        start.Environment[MatchServerEnvironment.ListingMode] = $"{(int)MatchmakingManager.CurrentServerListingMode}";
        start.Environment[MatchServerEnvironment.Channel] = $"{MatchmakingManager.MyDevChannel}";
        Process.Start(start)?.Dispose();
        Notice.Show("It will be listed in some seconds", "sign_check");
    }

    void ListServers()
    {
        Log.Info("OpenServerList");
        if (MatchmakingManager.StartManualConnection(mode)) serverListWindow!.Active = true;
    }

    void CloseServerListWindow()
    {
        serverListWindow!.Active = false;
        MatchmakingManager.DestroyMatchMaker();
    }

    /// <summary>The whole page may be closed, too.</summary>
    protected override void OnDisabled() => MatchmakingManager.EndManualSearch();

    protected override void OnUpdate()
    {
        if (serverListWindow is not { Active: true } || shown == Network.Current.Sessions.Listed) return;
        shown = Network.Current.Sessions.Listed;
        listParent!.DestroyChildren();
        foreach (var server in BotServers.ForDevelopers(shown))
            World.Spawn(new SessionListItem(server, JoinSessionWithNameWithoutMatchmaking).Self, listParent);
    }

    void JoinSessionWithNameWithoutMatchmaking(string hostName) =>
        MatchmakingManager.Instance?.JoinSessionWithName(hostName, PlayWithBotChecked);
}

/// <summary>A server that a developer can join: its name, and how full it is.</summary>
public sealed class SessionListItem : Scenelet
{
    readonly Button joinButton;

    public SessionListItem(NetworkSession session, Action<string> join)
    {
        // The server itself counts as one, and takes a place.
        var (current, most) = (session.Connections - 1, session.MaxConnections - 1);
        joinButton = Button("Join", Looks.Sun, () =>
        {
            joinButton!.Interactable = false;
            join(session.HostName);
        }, 32).Sized(180, 84);
        var status = Bar(0, $"{current}/{most}", Looks.BlueFill).Sized(260, 42);
        status.Self.Run(0, (float)current / most, 0.2f, share => status.Value = share).RealTime();
        var name = Label(session.HostName, 28);
        name.MinFontSize = 18;
        _ = new SceneObject("Session")
        {
            this, name.Pin(new(0, 0.5f), 0, 0, 440, 60), status.Pin(new(1, 0.5f), -200, 0), joinButton.Pin(new(1, 0.5f), 0, 0),
        }.Sized(920, 96);
    }
}
