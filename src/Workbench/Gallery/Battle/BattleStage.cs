using Engine.Graphics;
using Game.Presentation;

namespace Workbench.Gallery.Battle;

/// <summary>The arena as players see it in a match, for all pages that show units in it.</summary>
static class BattleStage
{
    /// <summary>What the scene has to have in memory, beside the units.</summary>
    public static IEnumerable<string> Needs(World world) =>
        ["models/arena_brazil", "models/effects", "models/palette", .. UnitMaterials.Keys, .. EffectFiles.Needs(world)];

    public static IEnumerable<SceneObject> Build(World world)
    {
        var scenery = new Material(Shader.Diffuse) { MainTexture = world.Content.Get<Texture>("models/palette") };
        scenery.SetFloat("_Rim", 0.12f);
        scenery.SetFloat("_Gloss", 0);
        yield return new SceneObject("Camera") { new Camera(), new PostProcessing() };
        yield return new SceneObject("View") { new VirtualCamera { FieldOfView = 54 } }.At(new(0, 30, -21),
            new(60, 0, 0));
        yield return world.Content.Get<Model>("models/arena_brazil").Build(scenery);
    }
}
