using Engine.Interface;
using Game.Analytics;
using GameCore;
using GameCore.AdressableManagement;
using GameCore.Multiplayer;
using GameCore.ProfileSystem;
using GameCore.Tutorial;
using GameCore.UI;
using NotificationSystem;
using PopupSystem;
using VelnorHttpService;

namespace Game.Tests.Menu;

public class ReminderTests : TestWorld
{
    readonly NotificationManager manager;
    readonly List<string> shown = [];

    public ReminderTests()
    {
        manager = world.Run(() =>
        {
            GameProgram.Define(world);
            NotificationManager.Initialize();
            ChestSystem.ChestReminders.Initialize();
            return NotificationManager.Instance;
        });
        world.Slot<Reminders>().Show = reminder => shown.Add(manager.notifications[reminder.Id].notificationTag);
        world.Step();
    }

    /// <summary>What the player is reminded of when he stays away for so many hours.</summary>
    string After(double hours)
    {
        world.Pause(true);
        world.Sleep(hours * 3600);
        world.Slot<Reminders>().ShowDue();
        return string.Join(' ', shown.Order());
    }

    /// <param name="chests">A letter for each: Locked, Opening for an hour, Ready.</param>
    void Play(string chests = "", int matches = 3, string lastMatchIsWin = "", bool isTaught = false) => world.Run(() =>
    {
        ChestSlot?[] slots =
        [
            .. chests.Select(static chest => new ChestSlot { ChestId = "1", IsOpening = chest != 'L', Second = chest == 'O' ? 3600 : 0 }),
            null, null, null, null,
        ];
        ProfileManager.Instance.UserGameStateDto = new() { ChestSlot1 = slots[0], ChestSlot2 = slots[1], ChestSlot3 = slots[2], ChestSlot4 = slots[3] };
        MatchmakingManager.MatchCount = matches;
        Preferences.Current.Set("LastMatchIsWin", lastMatchIsWin);
        TutorialManager.IsTutorialActive = isTaught;
    });

    [Theory]
    [InlineData("O", "ChestUnlocked")]
    [InlineData("LOR", "ChestUnlocked")] // one is on its way: the others can wait
    [InlineData("LR", "ChestClaimedUnlockedNotOpen")] // one reminder of chests is enough
    [InlineData("L", "ChestClaimedNotUnlocked")]
    [InlineData("", "")]
    public void Who_is_away_hears_of_his_chests(string chests, string reminders)
    {
        Play(chests);
        Assert.Equal(reminders, After(1.1));
    }

    [Theory]
    [InlineData("True", 3, false, "LastMatchWinAfter")]
    [InlineData("False", 3, false, "LastMatchLoseAfter")]
    [InlineData("", 3, false, "")]
    [InlineData("False", 0, false, "")] // the device's memory of another player
    [InlineData("True", 1, true, "Lesson")]
    public void He_is_called_to_what_comes_next(string lastMatchIsWin, int matches, bool isTaught, string reminders)
    {
        Play("", matches, lastMatchIsWin, isTaught);
        Assert.Equal(reminders, After(5));
    }

    [Fact]
    public void Who_comes_back_is_not_reminded_of_what_he_sees()
    {
        var withdrawn = new List<int>();
        world.Slot<Reminders>().Withdraw = withdrawn.Add;
        Play("LR");
        Assert.Equal("ChestClaimedUnlockedNotOpen", After(1));
        world.Pause(false);
        Assert.Equal([2], withdrawn);
        world.Sleep(100 * 3600);
        world.Slot<Reminders>().ShowDue();
        Assert.Single(shown);
    }

    [Theory]
    [InlineData("LastMatchLoseAfter", true)]
    [InlineData("ChestUnlocked", false)]
    public void Only_a_challenge_leads_on_into_a_battle(string tag, bool leads)
    {
        world.Spawn(new("State") { new ChallengeBattle() });
        world.Run(() => Reminders.Current.Open(manager.notifications.FindIndex(reminder => reminder.notificationTag == tag)));
        Assert.Equal(leads, world.Run(static () => MatchmakingManager.InstanceExists));
    }

    [Fact]
    public void Who_is_busy_elsewhere_has_gone_after_a_while()
    {
        Play("O");
        world.Slot<Screen>().HasFocus = false;
        world.Advance(20);
        Assert.False(world.Slot<Reminders>().IsScheduled(0));
        world.Advance(20);
        Assert.True(world.Slot<Reminders>().IsScheduled(0));
        world.Slot<Screen>().HasFocus = true;
        world.Step();
        Assert.False(world.Slot<Reminders>().IsScheduled(0));
    }
}

/// <summary>How the player is asked, in the menu.</summary>
public class PermissionTests : TestWorld
{
    readonly PopupManager popups = new();

    public PermissionTests() => world.Slot<Reminders>().CanBeShown = true;

    void OpenMenu(int matches)
    {
        world.Run(() =>
        {
            GameProgram.Define(world);
            NotificationManager.Initialize();
            MatchmakingManager.MatchCount = matches;
        });
        world.Spawn(new("Popups") { popups, new AddressablePopupLoader() });
        world.Spawn(new("State") { new AskPermissions() });
        world.Advance(3);
    }

    bool IsAsked => world.Run(() => popups.IsPopupActive(NotificationPermissionPopup.Key));

    [Theory]
    [InlineData(3, false)]
    [InlineData(4, true)]
    [InlineData(5, true)] // he was too quick for the question
    public void He_is_asked_from_his_fourth_match_on(int matches, bool isAsked)
    {
        OpenMenu(matches);
        Assert.Equal(isAsked, IsAsked);
    }

    [Fact]
    public void Where_no_reminder_can_be_shown_none_is_offered()
    {
        world.Slot<Reminders>().CanBeShown = false;
        OpenMenu(4);
        Assert.False(IsAsked);
        var settings = world.Run(static () => PopupManager.Show<SettingsPopupPanel>(SettingsPopupPanel.Key));
        world.Advance(1);
        Assert.Null(Matches.Arena.Done(settings)!.Self.FindInAllChildren("Settings.Reminders"));
    }

    bool IsReminded() => world.Run(static () =>
    {
        NotificationManager.Instance.SecondsToUnlock = 60;
        NotificationManager.Instance.SetNotifications();
        var isScheduled = Reminders.Current.IsScheduled(0);
        NotificationManager.Instance.CancelNotificationsAtEnter();
        return isScheduled;
    });

    [Fact]
    public void He_can_change_his_mind_in_the_settings()
    {
        OpenMenu(0);
        world.Run(static () => NotificationPermission.Decide(false));
        foreach (var isAllowed in (bool[])[true, false])
        {
            world.Run(() => popups.OpenPopup(SettingsPopupPanel.Key));
            world.Advance(1);
            var toggle = world.Run(() => popups.GetPanelInstance(SettingsPopupPanel.Key)!.Self.FindInAllChildren("Settings.Reminders")!.GetBelow<Toggle>()!);
            Assert.Equal((!isAllowed, !isAllowed), (toggle.IsOn, IsReminded()));
            world.Run(() => toggle.IsOn = isAllowed);
            Assert.Equal(isAllowed, IsReminded());
            world.Run(() => popups.ClosePopup(SettingsPopupPanel.Key));
        }
    }

    [Theory]
    [InlineData("Remind", "ntf_open ntf_allow ntf_exit", "ChestUnlocked")]
    [InlineData("DontRemind", "ntf_open ntf_not_allow ntf_exit", "")]
    public void His_answer_holds(string button, string events, string reminders)
    {
        OpenMenu(4);
        world.Run(() => popups.Self.GetAll<Button>().Single(found => found.Self.Name == button).Clicked.Raise());
        world.Advance(1);
        Assert.False(IsAsked);
        Assert.Equal(events, world.Run(() => string.Join(' ',
            AnalyticsQueue.Current.Waiting.Where(static one => one.Service == "game").Select(static one => one.Name))));
        Assert.Equal(reminders.Length > 0, IsReminded());

        world.Spawn(new("State") { new AskPermissions() }); // the menu, once more
        world.Advance(3);
        Assert.False(IsAsked);
    }
}
