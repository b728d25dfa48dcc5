using static AnalyticManager;

/// <summary>What players do with their chests.</summary>
public sealed class ChestAnalyticsEvent : AutoSingleton<ChestAnalyticsEvent>
{
    public void ChestStartTimerAnalyticsEvent() => ScreenEvent.HandleMainChestInfoModalOpen();
    public void ChestOpeningAnalyticsEvent() => ScreenEvent.HandleMainChestOpeningModalOpen();
    public void ChestStartUnlockButtonClickAnalyticsEvent() => ButtonClickEvent.MainChestSlotStartUnlock();
    public void ChestUnlockNowButtonClickAnalyticsEvent() => ButtonClickEvent.MainChestSlotUnlockNow();
}

public sealed class EmoteAnalyticsEvent : Scenelet
{
    public void SetEmoteButton() => ButtonClickEvent.HandleGameEmote();
}

/// <summary>The pages of the collection: who taps the open one again has not changed it.</summary>
public sealed class VevovuTabAnalyticsEvent : Scenelet
{
    int clickEvent;

    public void DecksOpenAnalyticsEvent() => Open(1, ScreenEvent.HandleMainTabVevovuTabDecksOpen);
    public void SkinsOpenAnalyticsEvent() => Open(2, ScreenEvent.HandleMainTabVevovuTabSkinsOpen);
    public void ItemsOpenAnalyticsEvent() => Open(3, ScreenEvent.HandleMainTabVevovuTabItemsOpen);

    void Open(int tab, Action report)
    {
        if (clickEvent != tab) report();
        clickEvent = tab;
    }
}
