/*
 * Opens a chest with made-up winnings in the game's own popup. Fill loads a scene with the popup
 * and an Opener, which on start replaces the popup's sources of data, hands it the chest and the
 * items, and touches it once after three seconds.
 */
using ChestSystem;
using GameCore.Multiplayer;
using GameCore.UI;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace Workbench.Gallery;

/// <summary>A chest that opens before one's eyes. A finger taps it after a while, and then everything goes its own way.</summary>
static class ChestPages
{
    /// <summary>
    /// Supplies both the items handed over and the standings that the popup asks for, so a card has
    /// to be listed here to be found.
    /// </summary>
    static readonly (string Card, int Amount, CardStanding After)[] won =
    [
        ("Wasp", 26, new(3, 31, 50)), ("AxeKnight", 16, new(4, 22, 20)), ("Drill", 12, new(4, 14, 30)),
        ("Mrs_Blaster", 5, new(1, 4, 2)), ("Ozuren", 1, new(3, 2, 2)),
    ];

    public static void Fill(World world)
    {
        GameProgram.Define(world);
        world.Scenes.Define(new("Chest", () =>
            [Engine.Interface.Elements.Sheet("Popups", 10, ChestOpeningPopup.Build()), new SceneObject("Hand") { new Opener() }])
        {
            Needs = ["pictures/icons", .. ChestOpeningPopup.Needs, .. CardFaces.Needs(world)],
        });
        world.Scenes.Load("Chest");
    }

    sealed class Opener : Scenelet
    {
        protected override void OnStart()
        {
            var popup = World.Scenes.FindFirst<ChestOpeningPopup>()!;
            // Standing and Purse are set before the panel opens, so that it reads these figures
            // from the start. First throws for a card that is not in the list.
            popup.Standing = card => won.First(line => line.Card == card.Name).After;
            popup.Purse = static type => type == ItemType.Coin ? 12480 : 365;
            popup.OnOpenPanel();
            var chest = ChestListManager.Instance.chests.Find(static chest => chest.name == "Relic");
            popup.InitializeChestPanel(chest);
            ChestOpeningSetup.Instance!.SetChestObject(chest);
            foreach (var (card, amount, _) in won)
            {
                // Items carry the backend's id rather than the name; Guid.Parse throws if the card
                // has none.
                var id = Guid.Parse(CardsList.Instance.AllCardsList.GetBackendIDOfCardByName(card)!);
                popup.InitializeChestItems(new() { Type = ItemType.Card, ItemId = id, Amount = amount });
            }
            popup.InitializeChestItems(new() { Type = ItemType.Coin, Amount = 780 });
            popup.InitializeChestItems(new() { Type = ItemType.Gem, Amount = 20 });
            Delay(3, popup.TouchToNext);
        }
    }
}
