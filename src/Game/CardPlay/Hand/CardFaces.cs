using System.Text.RegularExpressions;

namespace GameCore.Multiplayer;

/// <summary>
/// The pictures of cards: each unit's own model, seen from the front, or what a spell is like. Whoever shows many of them
/// takes the small ones (<see cref="Show"/>), whoever shows one of them large a <see cref="CardArt"/>.
/// </summary>
public static partial class CardFaces
{
    /// <summary>As large as a <see cref="CardTile"/>, and three times that.</summary>
    public const string Small = "pictures/tiles/", Large = "pictures/cards/";

    /// <summary>What a scene or popup needs that may show any card of the collection.</summary>
    public static IEnumerable<string> Needs(World world) => GameTables.Of(world.Options.AssetFolder).Cards
        .Where(static card => card.IsCollectible).Select(card => KeyOf(world, Small, card.Name)).OfType<string>().Distinct();

    public static AssetReference? Find(string size, string card) =>
        KeyOf(World.Current, size, card) is { } key ? World.Current.Content.Reference(key) : null;

    /// <summary>The card's own picture, or else that of its unit.</summary>
    static string? KeyOf(World world, string size, string card)
    {
        var own = size + WordStart().Replace(card, "_").ToLowerInvariant();
        if (world.Content.Has(own)) return own;
        var unit = size + UnitFiles.Of(world).Unit(card)?.Model;
        return world.Content.Has(unit) ? unit : null;
    }

    /// <summary>"BazookaTroop" is a name for programs.</summary>
    public static string NameOf(Card card) => WordStart().Replace(card.InGameName, " ");

    [GeneratedRegex("_|(?<=[a-z])(?=[A-Z])|(?<=[A-Z])(?=[A-Z][a-z])")]
    private static partial Regex WordStart();

    public static void Show(CardTile tile, Card card)
    {
        tile.Cost.Value = $"{card.manaCost}";
        tile.Figure.Sprite = card.CardSprite;
        var rarity = GameTables.Current.Card(card.Name)?.Rarity ?? default;
        tile.Rarity = (int)rarity;
        tile.Words.Key = $"Rarity.{rarity}";
    }
}
