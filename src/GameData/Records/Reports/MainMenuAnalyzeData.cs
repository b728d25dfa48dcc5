/*
 * Holds the figures of one visit of the main menu as plain data. The create input and the Dto wrap
 * the same MainMenuAnalyzeData in a nullable data property, so one change to it reaches both.
 * Nothing is computed here: totals, counts and times are kept exactly as the sender set them, and
 * what was not set reads as 0, false or null.
 */
namespace VelnorHttpService.Velnor.MainMenuAnalyze.Dto;

public sealed class MainMenuAnalyzeCreateInput
{
    public MainMenuAnalyzeData? data { get; set; }
}

public sealed class MainMenuAnalyzeDto
{
    public MainMenuAnalyzeData? data { get; set; }
}

/// <summary>A visit of the main menu.</summary>
public sealed class MainMenuAnalyzeData
{
    public string? AppVersion { get; set; }
    public string? UserSessionNumber { get; set; }
    public string? MenuSessionNumber { get; set; }
    public int TotalStarCount { get; set; }
    public int EnergyCount { get; set; }
    /// <summary>
    /// Gems and coins are kept as balances at both ends of the visit, not as a difference. Whoever
    /// needs the change subtracts: 100 gems at the start and 80 at the end make -20, which still
    /// hides whether 20 were spent or 50 spent and 30 gained.
    /// </summary>
    public int StartingGemCount { get; set; }
    public int StartingCoinCount { get; set; }
    public int EndingGemCount { get; set; }
    public int EndingCoinCount { get; set; }
    public int UpgradeAvailableCount { get; set; }
    public int ArmoryClickCount { get; set; }
    public float ArmorySessionTime { get; set; }
    /// <summary>
    /// Set on its own and not added up from the armory, objective, ranking and shop times.
    /// </summary>
    public float TotalMenuSessionTime { get; set; }
    public bool IsObjectiveCompleted { get; set; }
    public int ObjectiveClickCount { get; set; }
    public float ObjectiveSessionTime { get; set; }
    public int RankingClickCount { get; set; }
    public float RankingSessionTime { get; set; }
    public int ShopClickCount { get; set; }
    public float ShopSessionTime { get; set; }
    public bool IsChestReadyForOpened { get; set; }
    public int TotalChestCount { get; set; }
    public bool IsEndingChest { get; set; }
    public int SkipTutorial { get; set; }
    public int AdLivesRewardEarned { get; set; }
    public int AdLivesRewardWatch { get; set; }
    public int DebuggerOpenedCount { get; set; }
    /// <summary>
    /// Has three states: null says that no status was given, which is not the same as false.
    /// </summary>
    public bool? IOSNotificationStatus { get; set; }
    public int NoAdsSkippedAdCount { get; set; }
    public int ArmoryMachinegun { get; set; }
    public int ArmorySniper { get; set; }
    public int ArmoryAntiAir { get; set; }
    public int ArmoryPowerUps { get; set; }
    public int ArmoryHero { get; set; }
    /// <summary>
    /// Weapons and power-ups have one property each from here to ArmoryPowerUpTimeStopper, not a
    /// dictionary, so a new one needs a new property. The property name is also the JSON key unless
    /// the serializer is told otherwise, so renaming one changes the payload.
    /// </summary>
    public int ArmoryMachineGunT1MG42 { get; set; }
    public int ArmoryMachineGunT1VickersMG { get; set; }
    public int ArmoryMachineGunT1MG34 { get; set; }
    public int ArmoryMachineGunT1M2Browning { get; set; }
    public int ArmoryMachineGunT2Type92 { get; set; }
    public int ArmoryMachineGunT2MG08 { get; set; }
    public int ArmoryMachineGunT3MiniGun { get; set; }
    public int ArmorySniperT1Arisaka { get; set; }
    public int ArmorySniperT1Kar98k { get; set; }
    public int ArmorySniperT2MoisinNagant { get; set; }
    public int ArmoryAntiAirT1Bofors { get; set; }
    public int ArmoryPowerUpBombShower { get; set; }
    public int ArmoryPowerUpExplosiveAmmo { get; set; }
    public int ArmoryPowerUpTimeStopper { get; set; }
    public int ShopPacks { get; set; }
    public int ShopPowerUps { get; set; }
    public int ShopHero { get; set; }
    public int ShopChest { get; set; }
    public int ShopDiamonds { get; set; }
    public int ShopCoin { get; set; }
    public int CollectCount { get; set; }
    public int CollectAll { get; set; }
    public int AppLostFocusCount { get; set; }
    public float AppLostFocusDuration { get; set; }
    /// <summary>
    /// An int although it is named like a truth: it starts at 0, and code that reads it has to
    /// compare numbers.
    /// </summary>
    public int IsFirstPlayOfLevel { get; set; }
    public int AdArmoryRangeRewardWatch { get; set; }
    public int AdArmoryRangeEarnWatch { get; set; }
    /// <summary>
    /// Each channel has two independent counters, NotSharedVia and SharedVia; raising one does not
    /// lower the other.
    /// </summary>
    public int NotSharedViaOther { get; set; }
    public int NotSharedViaWhatsapp { get; set; }
    public int NotSharedViaTwitter { get; set; }
    public int NotSharedViaFacebook { get; set; }
    public int SharedViaOther { get; set; }
    public int SharedViaWhatsapp { get; set; }
    public int SharedViaTwitter { get; set; }
    public int SharedViaFacebook { get; set; }
    public int TotalFriendsInvited { get; set; }
}
