/*
 * Shows each map as a live view on a plate of its own, and in one more cell the still pictures of
 * them all. Fill defines the scene and loads it, and the scene calls Page to build the grid. Maps
 * feeds the needs, the plates and the pictures alike, so a name added there must have both a map
 * template and a picture.
 */
using Engine.Graphics;
using Engine.Interface;
using Game.Look;
using GameCore;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Workbench.Gallery.Battle;

/// <summary>All maps side by side, each under its own sky, with their pictures for the menu.</summary>
static class ArenasPage
{
    public static readonly string[] Maps = ["tokyo", "brazil", "dungeon", "courtyard", "training"];

    /// <summary>
    /// Five maps and the pictures make six cells, which fill two rows of three.
    /// </summary>
    static readonly Vector2 cell = new(320, 860);

    public static void Fill(World world)
    {
        GameProgram.Define(world);
        // Maps can share needs, so Distinct lists each once. The pictures are named too, because
        // Pictures gets them from the content while the page is built.
        world.Scenes.Define(new("Arenas", () => [Page()])
        {
            Needs = [.. Maps.SelectMany(MapTemplates.Needs).Distinct(), .. Maps.Select(PictureOf)],
        });
        world.Scenes.Load("Arenas");
    }

    static string PictureOf(string map) => $"pictures/arenas/{map}";

    static SceneObject Page() => Sheet("Arenas", 0, Layer("Back", new Shape(new("#3A63E8", "#5A30BC", 0))),
        Grid(3, cell, new(24, 40), [.. Maps.Select(View), Pictures()]).Pin(new(0.5f), 0, 0));

    static IScenePart View(string map)
    {
        // Twice the cell each way, 640 by 1720, so the view is shrunk on its plate rather than
        // blown up.
        var studio = new Studio { Size = cell * 2 };
        var picture = new Image { Sprite = studio.Picture.Whole };
        _ = new SceneObject(map)
        {
            picture, studio,
            new SceneObject("Eye") { new Camera { FieldOfView = 50 } }.At(new(0, 44, -33), new(57, 0, 0)),
            BattleStage.Place(map),
        };
        return Plate(new(Color.White, 36), Layer("View", new Mask { Radius = 28 }, picture.Stretch()).Stretch(8),
            Label(char.ToUpperInvariant(map[0]) + map[1..], 44, Letters.Outlined).Pin(new(0.5f, 0), 0, 24));
    }

    static SceneObject Pictures() => Layer("Pictures", Grid(1, new(168), new(0, 4), [.. Maps.Select(static map =>
        Layer(map, new Image { Sprite = World.Current.Content.Get<Sprite>(PictureOf(map)), KeepsAspect = true }))])
        .Pin(new(0.5f), 0, 0));
}
