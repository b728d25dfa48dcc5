using DataManagement;
using GameCore.ProfileSystem;
using GameCore.Tutorial;
using VlnLoginService;

namespace GameCore.UI;

/// <summary>Finds out what waits for the player, and marks where. Who is still being taught sees no marks.</summary>
public sealed class AlertController : AutoSingleton<AlertController>
{
    /// <summary>The days of the calendar; who has had them all is asked nothing more.</summary>
    public const int AllDays = 7;

    /// <summary>How much later than by the game's clock the backend may begin a day, and when it is asked again.</summary>
    const double SecondsBehind = 5, NextTry = 60;

    static Alert Alert => Alert.Instance;
    static ProfileManager Profile => ProfileManager.Instance;

    public static bool GetPlayerNameAlertIconStatus() => Alert.changeName.IsAlertActive;
    public static bool GetSettingsAlertIconStatus() => Alert.linkYourAccount.IsAlertActive;

    protected override void OnStart()
    {
        Alert.ConfigureVariables(UIFitAndSlideController.Instance.AlertIcons);
        UIFitAndSlideController.Instance.OnSlidedToVevovuPanel += ConfigureVevovuTabAlert;
        if (InventoryManager.Instance is { } inventory) inventory.OnChangeInventory += ConfigureVevovuTabAlert;
        Profile.LevelUp += PrepareKingsJourneyDtoData;
        Profile.OnNameChanged.Add(OnPlayerNameChanged);
        TutorialManager.TutorialCompleted += PrepareAllDtoDatas;
        PrepareAllDtoDatas();
    }

    protected override void OnDestroyed()
    {
        if (InventoryManager.Instance is { } inventory) inventory.OnChangeInventory -= ConfigureVevovuTabAlert;
        Profile.LevelUp -= PrepareKingsJourneyDtoData;
        Profile.OnNameChanged.Remove(OnPlayerNameChanged);
        TutorialManager.TutorialCompleted -= PrepareAllDtoDatas;
    }

    /// <summary>The next day of the calendar begins also for who is looking at it.</summary>
    protected override void OnUpdate()
    {
        if (Alert.nextDailyReward is not { } day || (World.Time.UtcNow - day).TotalSeconds < SecondsBehind) return;
        Alert.nextDailyReward = World.Time.UtcNow.AddSeconds(NextTry); // unless the answer tells better
        if (DailyRewardPopup.Instance is { IsOpen: true } calendar) _ = calendar.Load();
        else GetDailyDataAndConfigureAlert();
    }

    void PrepareAllDtoDatas()
    {
        if (!TutorialManager.IsTutorialActive) StartRoutine(CheckAll());
    }

    IEnumerator<Wait> CheckAll()
    {
        yield return Wait.Until(static () => Profile.MyProfileInfo is not null);
        CheckPlayerIsLogin();
        ConfigureVevovuTabAlert();
        if (!HttpUtils.HasToken()) yield break; // the gallery has nobody to ask
        Once(Alert.changeName, CheckProfileNameIsChanged);
        Once(Alert.kingsJourney, PrepareKingsJourneyDtoData);
        if (PlayerMemory.DaysTaken != AllDays) Once(Alert.dailyReward, GetDailyDataAndConfigureAlert);
    }

    static void Once(Alert.Base alert, Action ask)
    {
        if (alert.Status == AlertStatus.None) ask();
        else alert.Show();
    }

    static void Tell(HttpErrorResultDto error) => World.Current.Logger.Error($"{error.Error?.Message}");

    // ---- Name and account ----

    static void CheckProfileNameIsChanged() => DataHandler.Instance.GetSessionInfo(static session =>
    {
        if (session.user is { } user) Alert.changeName.SetStatus(user.isNameChanged is null);
    }, Tell);

    static void OnPlayerNameChanged() => Alert.changeName.SetStatus(false);

    public static void CheckPlayerIsLogin()
    {
        Alert.linkYourAccount.SetStatus(LoginManager.CanLink);
        if (Alert.UserHasCheckedLinkYourAccountOneTime && Alert.linkYourAccount.Icon.OrNone() is { } icon) icon.Active = false;
    }

    // ---- Cards ----

    static void ConfigureVevovuTabAlert()
    {
        if (TutorialManager.IsTutorialActive || UserCardManager.Instance is not { } cards) return;
        Alert.vevovuTab.SetStatus(cards.GetChosenDeck().Exists(card => cards.CanUpgradeCard(card, out _, out _, out _, out _)));
    }

    // ---- Rewards: their popups hand over what they have read ----

    static void PrepareKingsJourneyDtoData()
    {
        if (!TutorialManager.IsTutorialActive) DataHandler.Instance.RequestJourneyRewards(ConfigureKingsJourneyAlertIcon, Tell);
    }

    public static void ConfigureKingsJourneyAlertIcon(IReadOnlyList<KingsJourneyDto> levels)
    {
        var reached = Profile.MyProfileInfo?.Level ?? 0;
        if (levels.Count > 0) Alert.kingsJourney.SetStatus(levels.Any(level => !level.IsTaken && level.ExperienceLevelPoint?.ExperienceLevel <= reached));
    }

    static void GetDailyDataAndConfigureAlert() => DataHandler.Instance.RequestGetRewardStreakStatus(static streak =>
        DataHandler.Instance.RequestGetAllDailyRewards(days => ConfigureDailyRewardAlert(streak, days), Tell), Tell);

    /// <summary>The backend knows how many days the player has had, on whatever device.</summary>
    public static void ConfigureDailyRewardAlert(DailyRewardUserDto streak, IReadOnlyList<DailyRewardDto> days)
    {
        PlayerMemory.DaysTaken = (int)streak.DailyRewardId - 1;
        MainPanel.Instance?.SetDailyRewardActivity();
        var hasDay = days.Count > 0 && streak.DailyRewardId >= 0 && streak.DailyRewardId <= days.Count;
        Alert.dailyReward.SetStatus(hasDay && !streak.IsClaimed);
        var now = World.Current.Time.UtcNow;
        Alert.nextDailyReward = !hasDay || !streak.IsClaimed ? null : streak.AvailableAt > now ? streak.AvailableAt : now.AddSeconds(NextTry);
    }
}
