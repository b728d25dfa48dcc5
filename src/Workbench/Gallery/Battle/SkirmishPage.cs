using Engine.Graphics;
using GameCore;
using Units;
using Workbench.Battle;

namespace Workbench.Gallery.Battle;

/// <summary>Two armies that really fight, seen as a player sees them.</summary>
static class SkirmishPage
{
    static readonly string[] army =
        ["Knight", "Barbarians", "Barbarians", "BazookaTroop", "Wasp", "BigFist", "CruiserTank", "Ozuren"];

    public static void Fill(World world)
    {
        MapTemplates.Define(world);
        world.Scenes.Define(new("Skirmish", () => Build(world))
        {
            Needs = [.. MapTemplates.Needs("brazil")],
        });
        Begin(world);
    }

    static async void Begin(World world)
    {
        await world.Scenes.Load("Skirmish");
        var fight = new Skirmish(world, hasClient: true);
        await UnitTemplates.Load([.. army, "BaseBlue", "TowerBlue"]);
        var costumes = new Costumes(world.Content.Get<Texture>("models/palette"));
        fight.PlaceObjectives();
        for (var i = 0; i < army.Length; i++)
        {
            fight.Place(army[i], Skirmish.Blue, 7 - i % 4 * 1.3f, -4 - i / 4 * 1.4f);
            fight.Place(army[i], Skirmish.Red, 7 - i % 4 * 1.3f, 4 + i / 4 * 1.4f);
        }
        foreach (var unit in fight.Units)
        {
            foreach (var renderer in unit.renderersToChangeColor)
                renderer.SharedMaterial = costumes.Skins[unit.State.Team - Skirmish.Blue];
            if (!unit.IsObjective) unit.Self.Add(new BlobShadow { Radius = unit.Radius * 1.7f, Strength = 0.6f });
        }
    }

    static IEnumerable<SceneObject> Build(World world)
    {
        var costumes = new Costumes(world.Content.Get<Texture>("models/palette"));
        yield return new SceneObject("Camera") { new Camera(), new PostProcessing() };
        yield return new SceneObject("View") { new VirtualCamera { FieldOfView = 54 } }
            .At(new(0, 30, -21), new(60, 0, 0));
        yield return MapTemplates.Build("brazil");
    }
}
