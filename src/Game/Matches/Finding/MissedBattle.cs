using DataManagement;
using GameCore.ProfileSystem;
using PopupSystem;

namespace GameCore.Multiplayer;

/// <summary>
/// Stands in the menu: tells the player, once, what became of a battle that ended without him. Who can still return to his
/// battle does that first.
/// </summary>
public sealed class MissedBattle : Scenelet
{
    internal const string Key = "MissedBattle";
    const double SecondsToAskAgain = 2, Calm = 0.8;

    /// <summary>The backend's name for the battle; empty when there is none to tell of.</summary>
    public static string History
    {
        get => Preferences.Current.GetString(Key);
        set => Preferences.Current.Set(Key, value);
    }

    protected override void OnStart()
    {
        if (History.Length > 0) StartRoutine(Tell());
    }

    IEnumerator<Wait> Tell()
    {
        var latest = World.Time.RealNow + GeneralSettings.Instance.MainRoundTime + GeneralSettings.Instance.Overtime;
        Task<int?> trophies;
        while (true)
        {
            yield return trophies = Trophies();
            if (trophies.Result is not null || World.Time.RealNow > latest) break;
            yield return Wait.RealSeconds(SecondsToAskAgain); // its server still has to notice that nobody is left
        }
        yield return ProfileManager.Instance.Refresh();
        yield return StartRoutine(PopupManager.UntilCalm(Calm));
        History = "";
        if (trophies.Result is { } change) MissedBattlePopup.Open(change);
    }

    /// <summary>How many the battle has brought; none while it goes on.</summary>
    static async Task<int?> Trophies() => (await DataHandler.Instance.GetTakenRewardByHistoryIdAsync(new() { HistoryId = History })).Result
        is { Count: > 0 } rewards ? MatchRewards.Of(rewards).Trophies : null;
}
