namespace StatisticsSystem;

/// <summary>
/// What the player has done on this device, by name: counters, numbers and short texts. The settings list all that the
/// game knows, and when each of them begins anew.
/// </summary>
public sealed class StatisticsManager : ScriptableSingleton<StatisticsManager>
{
    const string SessionCycle = "SessionCycle";

    public List<StatisticsPair> InitialStatisticsList = [];

    List<StatisticsPair> _statistics = [];
    bool _isInitialized;

    /// <summary>Ready to use from the first access on.</summary>
    public static new StatisticsManager Instance
    {
        get
        {
            var store = ScriptableSingleton<StatisticsManager>.Instance;
            if (store is { _isInitialized: false }) store.FirstInitialize();
            return store!;
        }
    }

    void FirstInitialize()
    {
        _isInitialized = true;
        var provider = new SceneObject { new StatisticsManagerCallbackProvider() };
        World.Current.Spawn(provider).KeepAcrossScenes();
        Initialize();
        ResetSessionStatistics();
    }

    void Initialize()
    {
        if (StatisticsManagerSaveData.Data._statistics is { Count: > 0 } saved)
        {
            _statistics = saved;
            foreach (var pair in saved)
                if (InitialStatisticsList.Find(known => known.Key == pair.Key) is { } known) pair.sType = known.sType;
        }
        else _statistics = InitialStatisticsList.Clone();
        ChangeDeltaInteger(SessionCycle, GetInteger(SessionCycle) % 2 == 0 ? 2 : 1); // even after every start
    }

    StatisticsPair? Find(string key)
    {
        foreach (var pair in _statistics)
            if (pair.Key == key) return pair;
        return null;
    }

    public int GetInteger(string key) => Find(key) is { sValueType: StatisticsValueType.Int, Value: int value } ? value : 0;
    public float GetFloat(string key) => Find(key) is { sValueType: StatisticsValueType.Float, Value: float value } ? value : 0;
    public string? GetString(string key) =>
        Find(key) is { sValueType: StatisticsValueType.String, Value: string value } ? value : null;

    public void SetInteger(string key, int value) => Set(key, value, StatisticsValueType.Int);
    public void SetFloat(string key, float value) => Set(key, value, StatisticsValueType.Float);
    public void SetString(string key, string value) => Set(key, value, StatisticsValueType.String);

    public void ChangeDeltaInteger(string key, int delta) => SetInteger(key, unchecked(GetInteger(key) + delta));

    /// <summary>A value of another kind leaves everything as it is.</summary>
    void Set(string key, object value, StatisticsValueType kind)
    {
        if (Find(key) is { } pair)
        {
            if (pair.sValueType == kind) pair.Value = value;
            return;
        }
        if (kind != StatisticsValueType.Float) Log.Info($"ST: Statistics Key doesnt Exists '{key}'");
        AddNewStatisticPairToSaveData(key, value, kind);
    }

    /// <summary>Tells whether the settings know the key.</summary>
    bool AddNewStatisticPairToSaveData(string key, object value, StatisticsValueType valueType)
    {
        var known = InitialStatisticsList.Find(pair => pair.Key == key);
        if (known is null)
            Log.Error($"Value with key '{key}' doesn't exist in StatisticsData scriptable object. Please add it.");
        _statistics.Add(new(key, value, known?.sValueType ?? valueType, known?.sType ?? StatisticsType.Level));
        return known is not null;
    }

    public void ResetLevelStatistics() => Reset(StatisticsType.Level);
    public void ResetDailyStatistics() => Reset(StatisticsType.Daily);
    public void ResetWeeklyStatistics() => Reset(StatisticsType.Weekly);
    public void ResetSessionStatistics() => Reset(StatisticsType.Session);
    public void ResetMenuStatistics() => Reset(StatisticsType.MainMenu);

    void Reset(StatisticsType scope)
    {
        foreach (var pair in _statistics)
            if (pair.sType == scope) pair.Reset();
    }

    public void SaveStatistics(bool saveSaveableAfterSetting)
    {
        StatisticsManagerSaveData.Data._statistics = _statistics;
        if (saveSaveableAfterSetting) StatisticsManagerSaveData.Data.Save();
    }
}

public sealed class StatisticsManagerSaveData : Saveable<StatisticsManagerSaveData>
{
    public List<StatisticsPair>? _statistics;
}

/// <summary>Saves the statistics when the game is put away or ends, and with every scene: a crash then costs little.</summary>
public sealed class StatisticsManagerCallbackProvider : Scenelet
{
    protected override void OnCreated() => World.Scenes.Loaded += SaveWithScene;
    protected override void OnDestroyed() => World.Scenes.Loaded -= SaveWithScene;

    static void SaveWithScene(Scene scene) => Save();
    static void Save() => StatisticsManager.Instance.SaveStatistics(true);

    protected override void OnPause(bool paused)
    {
        if (paused) Save();
    }

    protected override void OnQuit() => Save();
}
