using System.Globalization;

namespace GameCore.Multiplayer;

/// <summary>The way back into a match that the player dropped out of.</summary>
public sealed partial class MatchmakingManager
{
    const double LongestLook = 10;
    const string LastGameStartTime = "LastGameStartTime";

    /// <summary>Whether the match that began last may still be going on.</summary>
    public static bool IsWithinReconnectTimeLimit =>
        !long.TryParse(Preferences.Current.GetString(LastGameStartTime), CultureInfo.InvariantCulture, out var start)
        || UnixNow <= start + GeneralSettings.Instance.MainRoundTime + GeneralSettings.Instance.Overtime;

    static long UnixNow => new DateTimeOffset(World.Current.Time.UtcNow).ToUnixTimeSeconds();

    /// <summary>Takes the player back to his match, if he has left one behind. Ask when the menu opens.</summary>
    public static void ReturnToInterruptedMatch()
    {
        if (!InterruptedGameExist) return;
        if (IsWithinReconnectTimeLimit && LastSessionInfoData.OfPlayer is { } last)
        {
            (GameModeManager.CurrentGameMode, ClientMatchManager.SessionMap) = (last.GameMode, last.Map);
            Start(MatchmakingMode.Reconnection);
        }
        else InterruptedGameExist = false;
    }

    void RememberMatch()
    {
        LastSessionInfoData.Save(joined!.HostName, ClientMatchManager.SessionMap, GameModeManager.CurrentGameMode);
        InterruptedGameExist = true;
        if (CurrentMatchmakingMode != MatchmakingMode.Reconnection)
            Preferences.Current.Set(LastGameStartTime, UnixNow.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>The server keeps the place for a while. Where it is gone, the menu is as good.</summary>
    IEnumerator<Wait> ReconnectToPreviousServer()
    {
        var end = World.Time.RealNow + LongestLook;
        yield return Wait.Until(() => FindPreviousServer() is not null || World.Time.RealNow > end);
        if (FindPreviousServer() is { } server)
        {
            Join(server, playWithBot: false);
            yield break;
        }
        InterruptedGameExist = false;
        Stop();
        ReturnToMainscene();
    }

    static NetworkSession? FindPreviousServer()
    {
        var last = LastSessionInfoData.OfPlayer?.HostName;
        return Network.Current.Sessions.Listed.FirstOrDefault(server => (server.HostName == last || server.Address == last)
            && server.Properties.GetValueOrDefault(SessionProperties.Ended) is false
            && RuntimeData.Instance!.Name.Equals(server.Properties.GetValueOrDefault(SessionProperties.SlotReservedToPlayer)));
    }
}
