using System.Text.RegularExpressions;
using Engine.Graphics;
using Game.Look;
using GameData;
using Units;

namespace GameCore.Multiplayer;

/// <summary>The pictures of cards during a match: each unit's own model, seen from the front.</summary>
static partial class CardFaces
{
    const string Folder = "pictures/cards/";

    /// <summary>All pictures that there are, for scenes in which any card may appear.</summary>
    public static IEnumerable<string> All(World world) =>
        world.Content.Keys.Where(key => key.StartsWith(Folder, StringComparison.Ordinal));

    public static Sprite? Of(Card card)
    {
        var model = UnitFiles.Of(World.Current).Units.FirstOrDefault(unit => unit.Name == card.Name)?.Model;
        return World.Current.Content.Find<Sprite>($"{Folder}{model}");
    }

    /// <summary>"BazookaTroop" is a name for programs.</summary>
    public static string NameOf(Card card) => WordStart().Replace(card.InGameName, " ");

    [GeneratedRegex("_|(?<=[a-z])(?=[A-Z])")]
    private static partial Regex WordStart();

    public static void Show(CardTile tile, Card card)
    {
        tile.Cost.Value = $"{card.manaCost}";
        tile.Figure.Sprite = Of(card);
        tile.Rarity = (int)(GameTables.Of(World.Current.Options.AssetFolder).Card(card.Name)?.Rarity ?? 0);
    }
}
