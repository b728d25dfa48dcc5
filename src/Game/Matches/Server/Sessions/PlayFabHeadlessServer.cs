using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using VlnLoginService;

namespace GameCore.Multiplayer;

/// <summary>Makes this process a match server, and starts it once the services are up.</summary>
public sealed class PlayFabHeadlessServer : Scenelet
{
    sealed class State
    {
        public bool IsServer;
    }

    /// <summary>This process is a match server.</summary>
    public static bool IsServer
    {
        get => World.Current.Slot<State>().IsServer;
        private set => World.Current.Slot<State>().IsServer = value;
    }

    protected override void OnCreated()
    {
        IsServer = ThirdPartyServiceManager.IsOnServerMode = LogManager.IsOnServerMode = LoginManager.IsOnServerMode =
            CommonVars.IsServer = true;
        Self.KeepAcrossScenes();
        var place = MatchServerPlace.Current;
        if (place.Folder is { } folder) _ = (new CustomServerLogger(folder), new FileLogger(folder));
        if (CommandLine.Current.HasBadChannel) Log.Error("-developerchannel is not followed by a number, and is passed over.");
        RuntimeData.Instance!.Name = place.Name;
        MatchmakingManager.CurrentServerListingMode = place.ListingMode;
        MatchmakingManager.MyDevChannel = place.Channel;
        MatchmakingManager.CurrentPlayfabRegion = place.Region;
    }

    protected override void OnStart() =>
        ThirdPartyServiceManager.Instance.OnProtocolContinue.Add(Get<PlexoMatchmakingMenu>()!.StartServer);
}
