using Solvane.Common.TimeBasedLifeSystem.DataPersistance;

namespace Solvane.Common.TimeBasedLifeSystem;

/// <summary>What listeners hear after each change.</summary>
public sealed record LivesStatus(int CurrentLives, bool HasInfiniteLives, string LivesText);

/// <summary>
/// Lives for games that cost one to play: they come back with time, also while the program is closed. Some can be had
/// above the maximum, and for a while there may be no end of them.
/// </summary>
public sealed partial class LivesManager : ScriptableSingleton<LivesManager>
{
    public enum EnergyGainType
    {
        /// <summary>Up to the maximum.</summary>
        Normal,

        /// <summary>Beyond it, up to one of its own.</summary>
        Overload,
    }

    public BaseSettings BaseSettings = new();
    public AdvancedSettings AdvancedSettings = new();

    public event Action<LivesStatus>? OnLivesChanged;

    /// <summary>How long the next life takes, in words; told when the words change.</summary>
    public event Action<string>? OnRecoveryTimeChanged;
    public event Action<int>? OnMaxLivesChanged, OnMaxOverloadLivesChanged;

    static LivesManagerData Data => LivesManagerData.Data;

    bool isInitialized;

    // ---- How many there are ----

    public int Lives
    {
        get => Data.Lives!.Value;
        private set => Data.Lives = value;
    }

    public int MaxLives
    {
        get => Data.MaxLives!.Value;
        set
        {
            Data.MaxLives = value;
            OnMaxLivesChanged?.Invoke(value);
        }
    }

    public int MaxOverloadLives
    {
        get => Data.MaxOverloadLives!.Value;
        set
        {
            Data.MaxOverloadLives = value;
            OnMaxOverloadLivesChanged?.Invoke(value);
        }
    }

    public bool HasLive() => Lives != 0;
    public bool CanPlay => Data.Lives > 0;
    public bool HasMaxLives => Data.Lives >= Data.MaxLives;
    public bool HasMaxOverloadingLives => Data.Lives >= Data.MaxOverloadLives;
    public bool HasInfiniteLives => remainingSecondsWithInfiniteLives > 0;
    public string LivesText => HasInfiniteLives ? AdvancedSettings.CustomTexts.Infinite : $"{Lives}";

    // ---- Beginning ----

    /// <summary>Time runs from the start of the program on. Nobody has lives on a match server.</summary>
    public static void FirstInitialize()
    {
        if (CommandLine.Current.IsDedicatedServer || Instance is not { isInitialized: false } manager) return;
        manager.isInitialized = true;
        World.Current.Spawn(new SceneObject("LivesManagerCallbackProvider") { new LivesManagerCallbackProvider() }).KeepAcrossScenes();
        if (manager.AdvancedSettings.DebugOptions.ResetLocalStoreOnPlay) LivesManagerData.DeleteSave();
        manager.CheckNewLivesData();
        manager.initTimer();
    }

    /// <summary>Who has never played has all lives.</summary>
    void CheckNewLivesData()
    {
        if (Data.MaxOverloadLives is not null) return;
        remainingSecondsWithInfiniteLives = 0;
        (MaxOverloadLives, MaxLives) = (BaseSettings.DefaultMaxOverloadLives, BaseSettings.DefaultMaxLives);
        Data.RecoveryStartTime = Now;
        FillLives(EnergyGainType.Normal);
    }

    public void ResetLivesSaveData()
    {
        LivesManagerData.DeleteSave();
        CheckNewLivesData();
        SaveLivesData();
    }

    public static void SaveLivesData() => Data.Save();

    /// <summary>Goes on with what was kept elsewhere.</summary>
    public void CloudLoadLivesData(LivesManagerData newData)
    {
        Data.CopyFrom(newData);
        initTimer();
        SaveLivesData();
    }

    // ---- Taking and giving ----

    /// <summary>False when there is none left.</summary>
    public bool ConsumeLife()
    {
        if (HasInfiniteLives) return true;
        if (Lives < 1) return false;
        if (AdvancedSettings.AllOrNothing ? Lives == 1 : Lives <= MaxLives) RestartRecovery();
        Lives--;
        SaveLivesData();
        notifyLivesChanged();
        return true;
    }

    public void GiveLives(int numLives, EnergyGainType energyGainType)
    {
        var isOverload = energyGainType == EnergyGainType.Overload;
        if (HasInfiniteLives || (isOverload ? HasMaxOverloadingLives : HasMaxLives)) return;
        if (Lives + numLives >= (isOverload ? MaxOverloadLives : MaxLives)) FillLives(energyGainType);
        else
        {
            Lives += numLives;
            notifyAll();
        }
        SaveLivesData();
    }

    public void FillLives(EnergyGainType energyGainType)
    {
        if (HasInfiniteLives) return;
        Lives = energyGainType == EnergyGainType.Overload ? MaxOverloadLives : MaxLives;
        secondsToNextLife = 0;
        notifyAll();
    }

    /// <summary>Lasts longer when there is no end of them already.</summary>
    public void GiveInifinite(int minutes)
    {
        if (minutes < 1) return;
        if (!HasInfiniteLives)
        {
            if (Lives <= MaxLives) FillLives(EnergyGainType.Normal);
            (Data.InfiniteLivesStartTime, Data.InfiniteLivesMinutes) = (Now, 0);
        }
        Data.InfiniteLivesMinutes += minutes;
        remainingSecondsWithInfiniteLives += minutes * 60;
        SaveLivesData();
        notifyAll();
    }

    public void AddLifeSlots(int quantity, bool fillLives) => ChangeLifeSlots(MaxLives + quantity, fillLives && Lives < MaxLives + quantity);

    /// <summary>With a smaller maximum, filling takes what is beyond it.</summary>
    public void SetLifeSlots(int quantity, bool fillLives) => ChangeLifeSlots(quantity, fillLives);

    void ChangeLifeSlots(int quantity, bool fills)
    {
        if (Lives == MaxLives && !HasInfiniteLives) RestartRecovery(); // the new one is on its way from now on
        MaxLives = quantity;
        if (fills) FillLives(EnergyGainType.Normal);
        SaveLivesData();
        initTimer();
    }

    // ---- Telling ----

    public void notifyLivesChanged() => OnLivesChanged?.Invoke(new(Lives, HasInfiniteLives, LivesText));
    public void notifyRecoveryTimeChanged() => OnRecoveryTimeChanged?.Invoke(RemainingTimeString);

    public void notifyAll()
    {
        notifyLivesChanged();
        notifyRecoveryTimeChanged();
    }
}
