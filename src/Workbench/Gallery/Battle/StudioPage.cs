/*
 * Shows four models as moving pictures on cards of a flat sheet. Page builds a card for each hero,
 * and Turning gives each a Studio with its own camera and turntable, whose picture the card
 * displays. Fill lists the palette and models as needs, since Page fetches them while the scene is
 * built.
 */
using Engine.Graphics;
using Engine.Interface;
using Game.Look;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Workbench.Gallery.Battle;

/// <summary>Heroes that turn within the interface, each on a little stage of its own.</summary>
static class StudioPage
{
    static readonly string[] heroes = ["ozuren", "knight", "mega_mech", "wasp"];

    public static void Fill(World world)
    {
        world.Scenes.Define(new("Studio", () => [Page(world)])
        {
            Needs = ["models/palette", .. heroes.Select(name => $"models/{name}")],
        });
        world.Scenes.Load("Studio");
    }

    static SceneObject Page(World world)
    {
        var skin = new Costumes(world.Content.Get<Texture>("models/palette")).Skins[0];
        var cards = heroes.Select((name, i) =>
            Plate(Looks.Paper, Turning(world.Content.Get<Model>($"models/{name}"), skin).Stretch(20))
            .At(70 + i % 2 * 490, 260 + i / 2 * 760, 450, 700)).ToArray();
        return Sheet("Studio", 0, Layer("Sky", new Shape(new("#3A63E8", "#8B86F2", 0))), Layer("Cards", cards));
    }

    /// <summary>A picture of a model that turns.</summary>
    static Image Turning(Model model, Material skin)
    {
        // Twice the 410 by 660 that a card of 450 by 700 leaves after a margin of 20 on each side.
        var studio = new Studio { Size = new(820, 1320) };
        var figure = model.Build(skin);
        var picture = new Image { Sprite = studio.Picture.Whole };
        _ = new SceneObject("Hero")
        {
            picture, studio,
            new SceneObject("Eye") { new Camera { FieldOfView = 29 } }.At(new(0, 2.6f, -9), new(9, 0, 0)),
            new SceneObject("Table") { new Turntable(), figure, new BlobShadow() },
        };
        return picture;
    }

    sealed class Turntable : Scenelet
    {
        protected override void OnStart() => Self.LocalAngles = new(0, 150, 0);
        /// <summary>
        /// Scaled by the frame's time, so a full turn takes 9 seconds at any frame rate.
        /// </summary>
        protected override void OnUpdate() => Self.Turn(new(0, 40 * World.Time.Delta, 0));
    }
}
