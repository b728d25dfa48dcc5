using Engine.Interface;
using Game.Tests.BackendClient;
using Game.Tests.Matches.Finding;
using GameCore.ProfileSystem;
using GameCore.UI;
using PopupSystem;
using VelnorHttpService;

namespace Game.Tests.Menu;

public class AlertTests : TestWorld
{
    readonly Alerts icons = new();

    public AlertTests() => world.Run(() =>
    {
        GameProgram.Define(world);
        ProfileManager.Instance.UserGameStateDto = new() { LevelPoint = 5 };
        (icons.KingsJourneyAlertIcon, icons.DailyRewardAlertIcon, icons.SettingsAlertIcon) = (new("Journey"), new("Daily"), new("Settings"));
        Alert.Instance.ConfigureVariables(icons);
    });

    [Theory]
    [InlineData(9, false, 3, false, true)] // a later one can be had already
    [InlineData(5, false, 4, true, true)]
    [InlineData(6, false, 5, true, false)]
    public void The_journey_is_marked_while_a_reached_level_has_its_reward(
        int level, bool isTaken, int other, bool isOtherTaken, bool isMarked) => world.Run(() =>
    {
        AlertController.ConfigureKingsJourneyAlertIcon([Level(level, isTaken), Level(other, isOtherTaken)]);
        Assert.Equal(isMarked, icons.KingsJourneyAlertIcon!.Active);
    });

    static KingsJourneyDto Level(int level, bool isTaken) => new() { IsTaken = isTaken, ExperienceLevelPoint = new() { ExperienceLevel = level } };

    [Theory]
    [InlineData(7, 7, false, true)]
    [InlineData(8, 7, false, false)]
    [InlineData(2, 7, true, false)]
    [InlineData(0, 0, false, false)]
    public void The_calendar_is_marked_once_a_day_of_it_can_be_had(int next, int days, bool isClaimed, bool isMarked) => world.Run(() =>
    {
        AlertController.ConfigureDailyRewardAlert(new() { DailyRewardId = next, IsClaimed = isClaimed },
            [.. Enumerable.Range(0, days).Select(static _ => new DailyRewardDto())]);
        Assert.Equal(isMarked, icons.DailyRewardAlertIcon!.Active);
    });

    [Fact]
    public void Who_has_seen_where_accounts_are_linked_is_reminded_only_in_the_settings() => world.Run(() =>
    {
        AlertController.CheckPlayerIsLogin();
        Assert.True(icons.SettingsAlertIcon!.Active);
        Alert.Instance.UserHasCheckedLinkYourAccountOneTime = true;
        AlertController.CheckPlayerIsLogin();
        Assert.Equal((false, true), (icons.SettingsAlertIcon.Active, AlertController.GetSettingsAlertIconStatus()));
    });
}

public sealed class NewDayTests(VeteransBackend backend) : IClassFixture<VeteransBackend>
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Midnight_brings_the_next_reward_to_who_looks_at_the_calendar_and_marks_it_for_all_others(bool isLooking)
    {
        using var game = new GameInMenu(backend.Folder);
        game.Until(static () => Alert.Instance.dailyReward.IsAlertActive);
        if (isLooking) game.world.Run(static () => PopupManager.Instance!.OpenPopup(DailyRewardPopup.Key));
        game.Until(() => HasReward() == isLooking);
        game.world.Run(() =>
        {
            var yesterday = new DailyRewardUserDto { DailyRewardId = 1, IsClaimed = true, AvailableAt = World.Current.Time.UtcNow.AddSeconds(1) };
            DailyRewardDto[] days = [.. Enumerable.Range(0, 7).Select(static _ => new DailyRewardDto { Items = [new()] })];
            AlertController.ConfigureDailyRewardAlert(yesterday, days);
            if (isLooking) DailyRewardPopup.Instance!.Show(yesterday, days);
        });
        Assert.False(game.Ask(static () => Alert.Instance.dailyReward.IsAlertActive || HasReward()));
        game.Until(() => Alert.Instance.dailyReward.IsAlertActive && HasReward() == isLooking);

        static bool HasReward() => DailyRewardPopup.Instance?.Self.GetAll<Button>().Any(static button => button.Self.Name == "Collect") == true;
    }
}
