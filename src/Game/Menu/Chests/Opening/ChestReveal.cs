using _Utilities;
using ChestSystem;
using PopupSystem;
using VelnorHttpService.Velnor.InventoryService;

namespace GameCore.UI;

/// <summary>The way from an answer of the backend to the chest that opens. Whatever grants things reveals them so.</summary>
public static class ChestReveal
{
    sealed class State
    {
        public Action? OnChestClaimed;
        public readonly SemaphoreSlim Turn = new(1);
    }

    /// <summary>Something is revealed, from wherever it comes.</summary>
    public static event Action OnChestClaimed
    {
        add => World.Current.Slot<State>().OnChestClaimed += value;
        remove => World.Current.Slot<State>().OnChestClaimed -= value;
    }

    /// <param name="chest">Which one is shown; without one the usual.</param>
    public static Task Show(Chest? chest, IEnumerable<ObtainableItem> items) =>
        Show(chest, popup =>
        {
            foreach (var item in items) popup.InitializeChestItems(item);
        });

    public static Task Show(Chest? chest, IEnumerable<RewardItem> items) =>
        Show(chest, popup =>
        {
            foreach (var item in items) popup.InitializeKingsJourneyChestItems(item);
        });

    /// <summary>Who has taken two things at once sees one after the other.</summary>
    static async Task Show(Chest? chest, Action<ChestOpeningPopup> fill)
    {
        var state = World.Current.Slot<State>();
        await state.Turn.WaitAsync();
        try
        {
            await AsyncHelper.WaitWhile(static () => PopupManager.Instance?.GetPanelInstance(ChestOpeningPopup.Key) is { IsOpen: true });
            InventoryManager.Instance?.UpdateInventory(); // the popup counts by it
            if (await PopupManager.Show<ChestOpeningPopup>(ChestOpeningPopup.Key) is not { } popup) return;
            popup.InitializeChestPanel(chest);
            ChestOpeningSetup.Instance?.SetChestObject(chest);
            state.OnChestClaimed?.Invoke();
            fill(popup);
        }
        finally
        {
            state.Turn.Release();
        }
    }
}
