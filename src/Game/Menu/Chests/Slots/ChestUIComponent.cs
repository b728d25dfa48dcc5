using ChestSystem;
using Engine.Interface;
using GameCore.ProfileSystem;
using GameCore.Tutorial;
using PopupSystem;
using VelnorHttpService.Velnor.InventoryService;
using VelnorHttpService.Velnor.InventoryService.Dto;
using static AnalyticManager;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

public enum ChestState { Empty, Locked, Unlocking, Ready }

/// <summary>A place for a chest: empty, or with a chest that waits, takes its time, or can be opened.</summary>
public sealed class ChestUIComponent(int number) : BoxPart
{
    ChestSlot? chestSlot;
    Chest? newChest;
    double readyAt;
    SceneObject? content;
    bool isNew;

    public bool IsEmpty => chestSlot is null;

    /// <summary>
    /// What is left of its time. The backend has said how long it takes from now on, so it doesn't matter what the
    /// player's clock shows.
    /// </summary>
    public TimeSpan Left => chestSlot is { IsOpening: true } ? TimeSpan.FromSeconds(Math.Max(0, readyAt - World.Time.RealNow)) : default;

    /// <summary>What it costs to open it at once.</summary>
    public int GemToOpen => newChest?.GemsFor(chestSlot is { IsOpening: true } ? Left : newChest.lockTime) ?? 0;

    public ChestState State => chestSlot is not { } slot ? ChestState.Empty
        : !slot.IsOpening ? ChestState.Locked : Left > TimeSpan.Zero ? ChestState.Unlocking : ChestState.Ready;

    public void SetEmpty() => (chestSlot, newChest) = (null, null);

    /// <param name="isNew">The player sees it for the first time.</param>
    public void SetChest(ChestSlot slot, Chest chest, bool isNew)
    {
        (chestSlot, newChest, this.isNew) = (slot, chest, isNew);
        readyAt = ProfileManager.Instance.StateReadAt + (slot.Second ?? 0);
    }

    protected override void OnCreated() => this.Follows(() => (chestSlot?.InventoryId, State), _ => Show());

    void Show()
    {
        content.OrNone()?.Destroy();
        var shown = State switch
        {
            ChestState.Locked => Place(Looks.Violet, ShowInfo,
                Label($"Menu.Chest.{newChest!.name.ToLowerInvariant()}", 36, Letters.Light),
                Label(Clocks.InWords(newChest.lockTime), 30, Letters.Light)),
            ChestState.Unlocking => Place(Looks.Sky, ShowInfo, Label("", 36, Letters.Light).Counts(() => Left),
                newChest!.GemsFor(newChest.lockTime) > 0 ? Price("gem", () => GemToOpen) : Label("ChestInfo.OpenNow", 30, Letters.Light)),
            ChestState.Ready => Place(Looks.Sun, OpenChest, Label("Menu.OpenChest", 44)).With(new Bobbing { Height = 6, Seconds = 1.2f }),
            _ => EmptySlot(Column(12,
                Silhouette(World.Content.Find<Engine.Graphics.Sprite>(ChestPictures.Of("super")), 126),
                Label("Menu.EmptySlot", 36, Letters.Light))),
        };
        if (isNew) shown.With(new DropIn());
        isNew = false;
        Self.With(content = shown.Stretch());
    }

    SceneObject Place(in ShapeLook look, Func<Task> onTap, params ReadOnlySpan<IScenePart?> below) =>
        ChestSlot(look, newChest!.chestSprite, below).Doing(onTap).Self;

    // ---- What the player does ----

    /// <summary>Shows what is in the chest, and how it can be opened.</summary>
    async Task ShowInfo()
    {
        ButtonClickEvent.MainChestSlot($"{number}");
        Report(MenuDeed.OpenChestSlot);
        if (newChest is null || await PopupManager.Show<ChestInfoPanel>(ChestInfoPanel.Key) is not { } popup) return;
        if (State == ChestState.Unlocking) popup.GetOpenNowPopup(newChest, OpenChestWithGems, () => Left);
        else if (ChestAreaController.Instance is { IsAnyChestOpening: true }) popup.AnotherProgressPopup(newChest, OpenChestWithGems);
        else popup.GetStartUnlockPopup(newChest, TutorialManager.IsNewcomer ? OpenChestWithGems : StartUnlock);
    }

    async Task StartUnlock()
    {
        ChestAnalyticsEvent.Instance.ChestStartUnlockButtonClickAnalyticsEvent();
        Report(MenuDeed.StartUnlock);
        var reply = await Ask.UntilAnswered(() => InventoryService.Instance.OpenChestRequestAsync(new() { Id = chestSlot?.InventoryId }));
        await ChestAreaController.SetMyChests(); // also after a refusal: something has changed
        reply.OrRefuse();
    }

    Task OpenChestWithGems()
    {
        ChestAnalyticsEvent.Instance.ChestUnlockNowButtonClickAnalyticsEvent();
        if (TutorialManager.IsNewcomer) Report(MenuDeed.StartUnlock);
        return Open(id => InventoryService.Instance.OpenChestNowAsync(new() { Id = id }),
            GemToOpen > 0 ? ChestEvent.HandleChestOpenPaid : ChestEvent.HandleChestOpen); // those of the lessons cost nothing
    }

    Task OpenChest() => Open(id => InventoryService.Instance.ClaimChestItemAsync(new() { Id = id }), ChestEvent.HandleChestOpen);

    static void Report(MenuDeed deed) => MainSceneAnalyticsEvent.Instance.TutorialAnalyticEvents(deed);

    /// <summary>The backend opens a chest once, and tells everybody who asks again what was in it.</summary>
    /// <param name="report">Hears how many the player has opened.</param>
    async Task Open(Func<string?, Task<HttpResultDto<ClaimChestItemOutput>>> ask, Action<int> report)
    {
        var (id, chest) = (chestSlot?.InventoryId, newChest);
        var reply = await Ask.UntilAnswered(() => ask(id));
        if (reply.Refusal == ErrorCode.NotEnoughGems)
        {
            await PopupManager.Show<NotEnoughGemPopup>(NotEnoughGemPopup.Key);
            return;
        }
        if (reply.Result is null) await ChestAreaController.SetMyChests();
        var output = reply.OrRefuse();
        SetEmpty();
        Report(MenuDeed.OpenChest);
        var news = ChestAreaController.SetMyChests();
        await ChestReveal.Show(chest, output.ObtainedItems);
        await news;
        if (ProfileManager.Instance.UserGameStateDto?.HowManyTimeChestOpened is { } count) report((int)count);
    }
}
