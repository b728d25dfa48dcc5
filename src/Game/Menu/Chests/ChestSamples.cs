using ChestSystem;
using PopupSystem;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameCore.UI;

/// <summary>Chests for pictures of the popups, where there is no backend.</summary>
static class ChestSamples
{
    static Chest Kind(string name) => ChestListManager.Instance.chests.Find(chest => chest.name == name)!;

    public static async void ShowInfo()
    {
        if (await PopupManager.Show<ChestInfoPanel>(ChestInfoPanel.Key) is { } popup)
            popup.GetOpenNowPopup(Kind("Mega"), static () => Task.CompletedTask, static () => TimeSpan.FromMinutes(192));
    }

    public static void Open() => _ = ChestReveal.Show(Kind("Relic"),
    [
        Cards("Wasp", 26), Cards("AxeKnight", 16), Cards("Drill", 12), Cards("Mrs_Blaster", 5), Cards("Ozuren", 1),
        new() { ItemType = ItemType.Coin, Amount = 780 }, new() { ItemType = ItemType.Gem, Amount = 20 },
    ]);

    static RewardItem Cards(string name, int amount) =>
        new() { ItemType = ItemType.Card, ItemId = CardsList.Instance.AllCardsList.GetBackendIDOfCardByName(name)!, Amount = amount };
}
