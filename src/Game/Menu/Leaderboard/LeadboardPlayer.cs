/*
 * Builds one row of the leaderboard: place, portrait, name and trophies. Colours are settled in
 * the constructor by isOwn, while Show fills in the values and can be called again on the same
 * row. LeaderBoardPanel keeps one such row for the player himself and makes new ones for the list.
 */
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>A player's place among the others.</summary>
public sealed class LeadboardPlayer : BoxPart
{
    static readonly ShapeLook frame = new(Color.White, 24)
    {
        Rim = Color.White, RimWidth = 5, Shadow = Palette.Shadow.Fade(0.3f), ShadowDrop = 8, ShadowBlur = 14,
    };

    readonly Text playerArrangementText, playerNameText, playerTrophyText;
    readonly Image face = new() { KeepsAspect = true, CatchesInput = false, Look = new(Color.White) { Radius = 24 } };

    /// <param name="isOwn">The player himself: he is blue, wherever he stands.</param>
    public LeadboardPlayer(bool isOwn)
    {
        IsOwn = isOwn;
        var letters = isOwn ? Letters.Light : Letters.Dark;
        playerArrangementText = Label("", 44, isOwn ? letters : Letters.Soft).Pin(new(0, 0.5f), 0, 0, 98, 60);
        playerNameText = Label("", 40, letters).Pin(new(0, 0.5f), 234, 0, 460, 60);
        // Has no Pin of its own: the Row below sets it beside the trophy icon, at the right edge.
        playerTrophyText = Label("", 40, letters);
        (playerArrangementText.Align, playerNameText.Align) = (TextAlign.Right, TextAlign.Left);
        (playerArrangementText.MinFontSize, playerNameText.MinFontSize) = (28, 28);
        // The CanvasGroup has to stay on this layer, since LeaderBoardPanel fades a new row in
        // through it.
        Layer("Player", this, new CanvasGroup(), new Shape(isOwn ? Looks.Own with { RadiusShare = 0 } : Looks.Tint),
            playerArrangementText, Plate(frame, face.Stretch()).Pin(new(0, 0.5f), 118, 0, 92, 92), playerNameText,
            Row(14, Icon(isOwn ? "trophy" : "trophy_plain", 56), playerTrophyText).Pin(new(1, 0.5f), -36, 0)).Sized(984, 124);
    }

    public bool IsOwn { get; }

    /// <param name="rank">None while nobody knows it.</param>
    public void Show(int? rank, long id, string name, long trophies)
    {
        (playerArrangementText.Value, playerNameText.Value, playerTrophyText.Value) = (Texts.Number(rank), name, Texts.Number(trophies));
        // An id without an avatar sets the sprite to null, so a reused row doesn't keep the face
        // it had before.
        face.Sprite = BackgroundDatabase.Instance.AvatarOf(id)?.Avatar;
    }
}
