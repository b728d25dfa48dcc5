using Quorvid;
using VelnorHttpService.Velnor.FriendService.Dto;

namespace GameCore.UI;

/// <summary>
/// Stands in the menu: holds the line on which the backend calls the player, and by which others see that he is there.
/// </summary>
public sealed class QuorvidInitializer : Scenelet
{
    protected override void OnStart()
    {
        QV.OnMessage += ParseSocketMessage;
        Connect();
    }

    protected override void OnDestroyed() => QV.OnMessage -= ParseSocketMessage;

    protected override void OnPause(bool paused)
    {
        if (!paused) ReconnectQv();
    }

    /// <summary>After another player has signed in, or when the device has slept.</summary>
    public static void ReconnectQv()
    {
        QV.Disconnect();
        Connect();
    }

    static void Connect()
    {
        if (!HttpUtils.HasToken()) return; // the gallery shows the menu without a player
        QV.SetAuthToken(HttpUtils.GetToken());
        QV.Connect();
    }

    /// <summary>A friend who has accepted is looking for the player already.</summary>
    static void ParseSocketMessage(QVMessageDto message)
    {
        if (!message.type.Contains("SenderFriendlyBattleRequest", StringComparison.Ordinal)
            || message.content != $"{(int)BattleRequestStatus.Accepted}") return;
        Log.Info("Friendly Battle Request Accepted");
        if (!MatchmakingManager.StartFriendlyBattle()) Log.Info("The player has no battle with a friend to go to.");
    }
}
