/*
 * Shows the cards of the game tables and, beneath them, the avatars, in one scrolling sheet. Fill
 * gathers the picture keys that the page needs and loads the scene, whose Page turns cards into
 * tiles by Tile and avatars into plates by Face.
 */
using Engine.Interface;
using Game.Look;
using GameCore;
using GameCore.Multiplayer;
using GameData;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Workbench.Gallery;

/// <summary>Every card in its frame, and the faces that players choose from.</summary>
static class CardsPage
{
    const int Columns = 8;
    /// <summary>
    /// Used for both the grid's cells and the tiles' own scale; if the two differed, tiles would
    /// overlap or drift apart.
    /// </summary>
    const float Scale = 0.53f;

    public static void Fill(World world)
    {
        GameProgram.Define(world);
        // Only the small card faces and the avatars are picked from the content, by the start of
        // their keys.
        var pictures = world.Content.Keys.Where(static key =>
            key.StartsWith(CardFaces.Small, StringComparison.Ordinal)
            || key.StartsWith("pictures/avatars/", StringComparison.Ordinal));
        world.Scenes.Define(new("Cards", () => [Page()]) { Needs = ["pictures/icons", .. pictures] });
        world.Scenes.Load("Cards");
    }

    static SceneObject Page()
    {
        var tables = GameTables.Current;
        // Each card needs a row of the same name in the tables, since Tile reads its rarity and
        // cost there.
        var cards = AllCardsList.Of(tables).AllCards.Select(card => Tile(card, tables.Card(card.Name)!)).ToArray();
        var faces = BackgroundDatabase.Instance.Avatars.Select(Face).ToArray();
        return Sheet("Cards", 0, Layer("Back", new Shape(new("#3A63E8", "#5A30BC", 0))),
            Scroll(Column(24, new SceneObject("Margin").Sized(10, 20),
                Grid(Columns, CardTile.Size * Scale, new(10, 14), cards), Grid(12, new(80), new(8, 8), faces))));
    }

    static IScenePart Tile(Card card, CardRow row)
    {
        var tile = new CardTile { Rarity = (int)row.Rarity };
        (tile.Words.Value, tile.Cost.Value, tile.Level.Value) = (card.InGameName, $"{row.Cost}", "1");
        tile.Figure.Sprite = card.CardSprite;
        tile.Self.LocalScale = new(Scale);
        return Layer("Cell", tile);
    }

    static IScenePart Face(AvatarData face) => Plate(new(Color.White, 16),
        Layer("Face", new Mask { Radius = 12 }, new Image { Sprite = face.Avatar }).Stretch(4));
}
