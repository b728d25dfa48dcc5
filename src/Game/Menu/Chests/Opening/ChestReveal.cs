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

    static async Task Show(Chest? chest, Action<ChestOpeningPopup> fill)
    {
        InventoryManager.Instance?.UpdateInventory(); // the popup counts by it
        if (await PopupManager.Show<ChestOpeningPopup>("ChestOpeningPopup") is not { } popup) return;
        popup.InitializeChestPanel(chest);
        ChestOpeningSetup.Instance?.SetChestObject(chest);
        World.Current.Slot<State>().OnChestClaimed?.Invoke();
        fill(popup);
    }
}
