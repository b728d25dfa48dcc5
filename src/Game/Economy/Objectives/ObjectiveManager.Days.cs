using GameStateSystem;
using Models;
using VelnorHttpService.Velnor.LeaderBoarService;

namespace ObjectiveSystem;

/// <summary>Days and weeks, by the backend's clock: a new one begins with the first visit after the old one's end.</summary>
public sealed partial class ObjectiveManager
{
    static readonly TimeSpan day = TimeSpan.FromHours(24), week = TimeSpan.FromDays(7);

    DateTime _lastDailyResetTime, _lastWeeklyResetTime, _currentDateTime;
    bool _dailyResetChecked, _weeklyResetChecked, _loginStatisticRegistered;
    ObjectiveManagerCallbackProvider? _callbackProvider;

    public DateTime LastDailyResetTime => _lastDailyResetTime;
    public static int DailyLoginStreak => Statistics.GetInteger("TotalLogins");
    public static int ReceivedDailyRewardCount => Statistics.GetInteger("WeeklyLoginRewardsReceived");

    /// <summary>Who reaches the menu has signed in.</summary>
    public static void FirstInitialize() => GameStateManager.OnGameStateChanged += static state =>
    {
        if (state == GameState.MenuState && HttpUtils.HasToken()) Instance.Visit();
    };

    void Visit()
    {
        if (_callbackProvider is null)
        {
            InstansiateCallbackProvider();
            Initialize();
        }
        _callbackProvider!.StopAllRoutines(); // the last visit may still wait for the time
        (_currentDateTime, _dailyResetChecked, _weeklyResetChecked) = (default, false, false);
        GetCurrentDateTime();
        CheckLoginRewards();
        _callbackProvider.StartRoutine(CheckAndResetDailies());
        _callbackProvider.StartRoutine(CheckAndResetWeeklies());
    }

    public void InstansiateCallbackProvider()
    {
        _callbackProvider = new();
        World.Current.Spawn(new SceneObject("Objective Manager Callback Provider") { _callbackProvider }).KeepAcrossScenes();
    }

    public void GetCurrentDateTime() => ServiceInfoService.Instance?.GetServerInfo(info => _currentDateTime = info.ServerTime);

    /// <summary>Without the backend's time nothing begins anew, whatever the device's clock says.</summary>
    public IEnumerator<Wait> CheckAndResetDailies()
    {
        yield return Wait.Until(() => _currentDateTime != default);
        if (_lastDailyResetTime + day < _currentDateTime)
        {
            Statistics.ResetDailyStatistics();
            Statistics.ChangeDeltaInteger("WeeklyLogins", 1);
            Statistics.ChangeDeltaInteger("TotalDaysLoggedIn", 1);
            Saved.DailyObjectives = new(); // tomorrow's objectives may have the same ids
            dailyDailyObjectives.RemoveAll(static objective => objective.type == ObjectiveType.Daily);
            AddDailyObjectivesToMainList();
            Statistics.SetInteger("DailyLogins", 1);
            _lastDailyResetTime = _currentDateTime;
            Save();
        }
        CheckForObjectiveCompletion();
        _dailyResetChecked = true;
    }

    public IEnumerator<Wait> CheckAndResetWeeklies()
    {
        yield return Wait.Until(() => _currentDateTime != default);
        if (_lastWeeklyResetTime + week < _currentDateTime)
        {
            Statistics.ResetWeeklyStatistics();
            _lastWeeklyResetTime = _currentDateTime;
            Statistics.SetInteger("WeeklyLogins", 1);
            Save();
        }
        _weeklyResetChecked = true;
    }

    /// <summary>Counts each start of the game once.</summary>
    public void CheckLoginRewards()
    {
        if (GameStateManager.Instance?.CurrentGameState != GameState.MenuState) return;
        if (Statistics.GetInteger("TotalAppLogins") >= 1) _callbackProvider?.StartRoutine(WaitAndOpenRewardsPopup());
        if (_loginStatisticRegistered) return;
        Statistics.ChangeDeltaInteger("TotalAppLogins", 1);
        _loginStatisticRegistered = true;
    }

    IEnumerator<Wait> WaitAndOpenRewardsPopup()
    {
        yield return Wait.Until(() => _dailyResetChecked && _weeklyResetChecked);
        CheckResets();
    }

    static void CheckResets() => Log.Info($"Daily rewards opening DailyRewardCollections: {Statistics.GetInteger("DailyRewardCollections")} "
        + $",WeeklyLoginRewardsRecieved: {ReceivedDailyRewardCount}");
}

/// <summary>Runs what the objectives wait for.</summary>
public sealed class ObjectiveManagerCallbackProvider : Scenelet
{
    public void CheckForObjectiveCompletion() => ObjectiveManager.Instance.CheckForObjectiveCompletion();
}
