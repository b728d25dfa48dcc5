/*
 * Holds the figures of one played mission as plain data. The create input and the Dto wrap the
 * same InGameAnalyzeData in a nullable data property, so a property added there shows up in both,
 * and a reader has to expect null for the whole block. Numbers that nobody sets stay 0, flags stay
 * false and texts stay null, so 0 alone does not tell "none" from "not reported".
 */
namespace VelnorHttpService.Velnor.InGameAnalyze.Dto;

public sealed class InGameAnalyzeCreateInput
{
    public InGameAnalyzeData? data { get; set; }
}

public sealed class InGameAnalyzeDto
{
    public InGameAnalyzeData? data { get; set; }
}

/// <summary>A mission that was played.</summary>
public sealed class InGameAnalyzeData
{
    public string? DeviceOS { get; set; }
    public string? AppVersion { get; set; }
    public string? UserSessionNumber { get; set; }
    public string? MissionSessionNumber { get; set; }
    public string? LevelName { get; set; }
    public int TryCount { get; set; }
    /// <summary>
    /// A text in spite of its name, as is its counterpart for the finish: null is possible, and
    /// code that reads it cannot test it as a truth.
    /// </summary>
    public string? IsDifficultySetAtStart { get; set; }
    public string? IsDifficultySetAtFinish { get; set; }
    public string? WeaponName { get; set; }
    public int WeaponLevel { get; set; }
    /// <summary>
    /// Five flags down to IsFail describe the outcome, and none is derived from another: setting
    /// only IsFail leaves IsSuccess, IsCompleted and IsUnCompleted all false.
    /// </summary>
    public bool IsCompleted { get; set; }
    public bool IsUnCompleted { get; set; }
    public bool IsSurrender { get; set; }
    public bool IsSuccess { get; set; }
    public bool IsFail { get; set; }
    public bool IsUniquePlay { get; set; }
    public float SessionTime { get; set; }
    public bool IsLastManStandingStart { get; set; }
    /// <summary>
    /// Stored as given, not summed from the XP parts below: raising EnemyKillXP by 50 leaves it
    /// unchanged.
    /// </summary>
    public long TotalXP { get; set; }
    public long Accuracy { get; set; }
    public long EnemyKillXP { get; set; }
    public long AlliedLeftXP { get; set; }
    public long PowerUpUsedXP { get; set; }
    public long AccuracyBonus { get; set; }
    public long HeadshotXP { get; set; }
    public long GroupKillXP { get; set; }
    /// <summary>
    /// The endings One, Two and Three recur in four groups, down to PowerUpThreeStartingInventory.
    /// They are separate properties, not lists, so a fourth would need its own property in each
    /// group.
    /// </summary>
    public int NoPowerUpUseOne { get; set; }
    public int NoPowerUpUseTwo { get; set; }
    public int NoPowerUpUseThree { get; set; }
    public int NoPurchasedUpUseOne { get; set; }
    public int NoPurchasedUpUseTwo { get; set; }
    public int NoPurchasedUpUseThree { get; set; }
    public int NoRewardedUpUseOne { get; set; }
    public int NoRewardedUpUseTwo { get; set; }
    public int NoRewardedUpUseThree { get; set; }
    public int PowerUpOneStartingInventory { get; set; }
    public int PowerUpTwoStartingInventory { get; set; }
    public int PowerUpThreeStartingInventory { get; set; }
    public bool IsRewardAdWatch { get; set; }
    public int WeaponOverheatCount { get; set; }
    public int ManuelReloadCount { get; set; }
    public int AutoReloadCount { get; set; }
    public int ZoomOpenedCount { get; set; }
    public int SkipTutorial { get; set; }
    public int SkipCutScene { get; set; }
    public int PauseCount { get; set; }
    public int DebuggerOpenedCount { get; set; }
    public float SensitivityLastValue { get; set; }
    public int AppLostFocusCount { get; set; }
    public float AppLostFocusDuration { get; set; }
    public int SecondaryAmmoSpent { get; set; }
    public int SecondaryAmmoInventory { get; set; }
    public int SecondaryAmmoEnergy { get; set; }
}
