using Engine.Graphics;
using Game.Presentation;
using GameCore;

namespace Workbench.Gallery.Battle;

/// <summary>The arena as players see it in a match, for all pages that show units in it.</summary>
static class BattleStage
{
    /// <summary>What the scene has to have in memory, beside the units.</summary>
    public static IEnumerable<string> Needs(World world, string map = "brazil") =>
        [.. MapTemplates.Needs(map), .. UnitMaterials.Keys, .. EffectFiles.Needs(world)];

    public static IEnumerable<SceneObject> Build(string map = "brazil")
    {
        yield return new SceneObject("Camera") { new Camera(), new PostProcessing() };
        yield return new SceneObject("View") { new VirtualCamera { FieldOfView = 54 } }.At(new(0, 30, -21),
            new(60, 0, 0));
        yield return Place(map);
    }

    /// <summary>A map under its own sky.</summary>
    public static SceneObject Place(string map)
    {
        var place = MapTemplates.Build(map);
        place.Add(new Sky(map));
        return place;
    }

    sealed class Sky(string map) : Scenelet
    {
        protected override void OnStart() => MapDatabase.Instance.allMaps
            .Find(entry => entry.mapReference.Key == MapTemplates.KeyOf(map))?.mapSpesificRender
            ?.Apply(Stage.Of(this).Daylight);
    }
}
