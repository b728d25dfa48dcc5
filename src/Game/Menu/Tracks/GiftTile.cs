/*
 * Builds the tile of a reward beside a road, either for a single gift or for a choice of two. Both
 * forms take face, letters, fading and tick from the same small helpers, which depend on the state
 * alone. The button decides the layout apart from the state: where one is given it takes the room
 * of the note.
 */
using Engine.Interface;
using VelnorHttpService.Velnor.InventoryService.Dto;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>A reward beside a road: what it is, and whether it is still to come, waits or has been taken.</summary>
static class GiftTile
{
    public const float Width = 408, Height = 176;

    static readonly ShapeLook
        later = Looks.Pale.OnPaper() with { Radius = 40, RadiusShare = 0, LipShare = 0, LipHeight = 10, Glint = default, Sheen = default },
        now = Looks.Sun with { Radius = 40, RadiusShare = 0, LipShare = 0, LipHeight = 10, RimWidth = 6, Glint = default, Sheen = default },
        had = new(Palette.Well.Fade(0.4f), 40) { Edge = Palette.Shadow.Fade(0.25f), EdgeHeight = 4 };

    /// <param name="button">Takes it, while it waits.</param>
    public static SceneObject Build(RewardItem gift, DayState state, ModifiedButton? button)
    {
        var letters = LettersOf(state);
        var isChest = gift.ItemType == ItemType.Chest;
        // The first number is the picture's distance from the left edge, the second where the
        // words begin: 0 and 170 for a card, 8 and 196 for the rest.
        var (picture, words) = gift.ItemType == ItemType.Card ? (0, 170) : (8, 196); // a card is narrow
        // Gifts.Amount is empty for a chest, so a chest shows its name here instead, by a key that
        // ends in its type in small letters.
        var amount = Label(isChest ? $"Menu.Chest.{$"{gift.ChestType}".ToLowerInvariant()}" : Gifts.Amount(gift), 46, letters);
        var tile = Plate(FaceOf(state), Faded(Gifts.Picture(gift, 172), state).Pin(new(0, 0.5f), picture, 0, 172, 172)).Named("Gift");
        // This returns before the note and the tick are added, so a caller should pass a button
        // only while the gift waits.
        if (button is not null) return tile.With(amount.Pin(new(0, 1), words, -16), button.Pin(new(1, 0), -20, 24, 196, 76));
        // Without a button the amount moves to the middle, 20 up, and the note stands below it, 24
        // down.
        return tile.With(
            amount.Pin(new(0, 0.5f), words, 20),
            NoteOn(isChest ? "ChestInfo.Chest" : Gifts.Name(gift), state).Pin(new(0, 0.5f), words, -24),
            TickOf(state));
    }

    /// <summary>Two of which one may be taken.</summary>
    public static SceneObject Choice(RewardItem gift, RewardItem other, DayState state, ModifiedButton? button) =>
        Plate(FaceOf(state), Faded(Gifts.Picture(gift, 148), state).At(4, 4, 148, 148), Faded(Gifts.Picture(other, 148), state).At(76, 18, 148, 148),
            button?.Pin(new(1, 0.5f), -20, 2, 168, 88),
            button is null ? Label(Gifts.Amount(gift), 46, LettersOf(state)).Pin(new(0, 0.5f), 224, 20) : null,
            button is null ? NoteOn("Arenas.Choice", state).Pin(new(0, 0.5f), 224, -24) : null, TickOf(state)).Named("Gift");

    /// <summary>
    /// Locked has no arm of its own and falls to the pale look.
    /// </summary>
    static ShapeLook FaceOf(DayState state) => state switch { DayState.Collect => now, DayState.Collected => had, _ => later };
    static TextLook LettersOf(DayState state) => state == DayState.Collected ? new("#D9CDFB") : Letters.Dark;
    static Text NoteOn(string words, DayState state) => Note(words, state == DayState.Collected ? LettersOf(state) : Letters.Soft);
    /// <summary>
    /// The group fades the picture as a whole; in other states null is handed over and nothing is
    /// added.
    /// </summary>
    static SceneObject Faded(SceneObject picture, DayState state) => picture.With(state == DayState.Collected ? new CanvasGroup { Alpha = 0.55f } : null);
    static SceneObject? TickOf(DayState state) => state == DayState.Collected ? Gifts.Tick(68).Pin(new(1, 1), 12, 12, 68, 68) : null;
}
