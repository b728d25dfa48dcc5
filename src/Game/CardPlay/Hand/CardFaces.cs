using System.Text.RegularExpressions;
using Engine.Graphics;

namespace GameCore.Multiplayer;

/// <summary>The pictures of cards: each unit's own model, seen from the front, or what a spell is like.</summary>
static partial class CardFaces
{
    const string Folder = "pictures/cards/";

    /// <summary>The card's own picture, or else that of its unit.</summary>
    public static AssetReference? ArtOf(string card)
    {
        var content = World.Current.Content;
        var own = Folder + WordStart().Replace(card, "_").ToLowerInvariant();
        var key = content.Has(own) ? own : Folder + UnitFiles.Of(World.Current).Unit(card)?.Model;
        return content.Has(key) ? content.Reference(key) : null;
    }

    public static Sprite? Of(Card card) => card.ArtReference?.Find<Sprite>();

    /// <summary>"BazookaTroop" is a name for programs.</summary>
    public static string NameOf(Card card) => WordStart().Replace(card.InGameName, " ");

    [GeneratedRegex("_|(?<=[a-z])(?=[A-Z])|(?<=[A-Z])(?=[A-Z][a-z])")]
    private static partial Regex WordStart();

    public static void Show(CardTile tile, Card card)
    {
        tile.Cost.Value = $"{card.manaCost}";
        tile.Figure.Sprite = Of(card);
        tile.Rarity = (int)(GameTables.Of(World.Current.Options.AssetFolder).Card(card.Name)?.Rarity ?? 0);
    }
}
