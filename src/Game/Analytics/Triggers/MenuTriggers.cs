using GameCore.Tutorial;
using static AnalyticManager;

/// <summary>What newcomers are led to do in the menu.</summary>
public enum MenuDeed
{
    OpenChestSlot, StartUnlock, OpenChest, OpenCollection, OpenCard, PressUpgrade, UpgradeShown, UpgradeSeen,
}

/// <summary>The menu is shown, and newcomers find their way through it.</summary>
public sealed class MainSceneAnalyticsEvent : AutoSingleton<MainSceneAnalyticsEvent>
{
    readonly HashSet<(TutorialTypes?, MenuDeed)> done = [];

    protected override void OnStart() => ScreenEvent.HandleMainScreenEnterEvent();
    protected override void OnDestroyed() => ScreenEvent.HandleMainScreenExitEvent();

    /// <summary>
    /// Reports what a newcomer does for the first time. What comes after a lesson bears that lesson's name, though the
    /// next one is due already.
    /// </summary>
    public void TutorialAnalyticEvents(MenuDeed deed)
    {
        var next = TutorialManager.CurrentTutorial;
        if (TutorialManager.IsTutorialActive && done.Add((next, deed))) EventOf(next, deed)?.Invoke();
    }

    static Action? EventOf(TutorialTypes? next, MenuDeed deed) => (next, deed) switch
    {
        (TutorialTypes.Tutorial2, MenuDeed.OpenChestSlot) => TutorialEvent.HandleFirstStepMenuClickChestSlot,
        (TutorialTypes.Tutorial2, MenuDeed.StartUnlock) => TutorialEvent.HandleFirstStepMenuClickStartUnlock,
        (TutorialTypes.Tutorial2, MenuDeed.OpenChest) => TutorialEvent.HandleFirstStepMenuOpenFirstChest,
        (TutorialTypes.Tutorial2, MenuDeed.OpenCollection) => TutorialEvent.HandleFirstStepMenuOpenVevovuTab,
        (TutorialTypes.Tutorial2, MenuDeed.OpenCard) => TutorialEvent.HandleFirstStepMenuClickCardDetail,
        (TutorialTypes.Tutorial2, MenuDeed.PressUpgrade) => TutorialEvent.HandleFirstStepMenuClickCardLevelUpCompletion,
        (TutorialTypes.Tutorial2, MenuDeed.UpgradeShown) => TutorialEvent.HandleFirstStepMenuCardLevelUpSeqStart,
        (TutorialTypes.Tutorial2, MenuDeed.UpgradeSeen) => TutorialEvent.HandleFirstStepMenuCardLevelUpSeqComplete,
        (TutorialTypes.Tutorial3, MenuDeed.OpenChestSlot) => TutorialEvent.HandleSecondStepMenuClickChestSlot,
        (TutorialTypes.Tutorial3, MenuDeed.StartUnlock) => TutorialEvent.HandleSecondStepMenuClickStartUnlock,
        (TutorialTypes.Tutorial3, MenuDeed.OpenChest) => TutorialEvent.HandleSecondStepMenuOpenFirstChest,
        (TutorialTypes.Tutorial4, MenuDeed.StartUnlock) => TutorialEvent.HandleThirdStepMenuClickThirdText,
        (TutorialTypes.Tutorial4, MenuDeed.OpenChest) => TutorialEvent.HandleThirdStepMenuClickFourthText,
        (TutorialTypes.Tutorial4, MenuDeed.OpenCollection) => TutorialEvent.HandleThirdStepMenuATTRequestOpen,
        _ => null,
    };
}

/// <summary>The pages of the menu, and its settings.</summary>
public sealed class MainScenePanelAnalyticsEvent : AutoSingleton<MainScenePanelAnalyticsEvent>
{
    static readonly Action[] pages =
    [
        ScreenEvent.HandleShopTabScreenEnter, ScreenEvent.HandleVevovuTabScreenEnter,
        ScreenEvent.HandleBattleTabScreenEnter, ScreenEvent.HandleEventsTabScreenEnter,
        ScreenEvent.HandleClanTabScreenEnter,
    ];

    /// <summary>The menu opens with the battle's page.</summary>
    public int indexNum = 2;

    /// <summary>The menu moves to a page.</summary>
    public void PanelAnalyticsEvent(int index)
    {
        if (index != indexNum && index >= 0 && index < pages.Length) pages[index]();
        indexNum = index;
    }

    public void SettingsOpenAnalyticsEvent()
    {
        ScreenEvent.HandleMainSettingsModalOpen();
        ButtonClickEvent.HandleMainSettings();
    }
}
