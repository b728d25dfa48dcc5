using Engine.Graphics;
using Game.Presentation;
using GameCore.Multiplayer.Quality;

namespace GameCore;

/// <summary>
/// Makes a map of every arena model: "maps/brazil" shows "models/arena_brazil" under the sky of "skies/brazil". The names
/// of its parts say what is special about them.
/// </summary>
public static class MapTemplates
{
    const string Model = "models/arena_", Plants = "sway_", Effect = "effect_";

    public static void Define(World world)
    {
        var content = world.Content;
        foreach (var model in content.Keys.Where(key => key.StartsWith(Model, StringComparison.Ordinal)).ToList())
        {
            var name = model[Model.Length..];
            content.Define(SkyOf(name), Weather.Of(world, name).Sky);
            Scenery.Define(content, name, model);
            if (world.Options.IsHeadless) content.Define(KeyOf(name), () => new SceneObject()); // nobody looks at it
            else content.Define(KeyOf(name), () => Build(name), Needs(name));
        }
    }

    public static string KeyOf(string map) => $"maps/{map}";
    static string SkyOf(string map) => $"skies/{map}";

    public static IEnumerable<string> Needs(string map) => [Model + map, SkyOf(map), "models/effects", "models/palette"];

    public static SceneObject Build(string name)
    {
        var (model, weather) = (World.Current.Content.Get<Model>(Model + name), Weather.Of(World.Current, name));
        var map = model.Build(Scenery.Paint(model, Shader.Diffuse));
        var effects = new List<SceneObject>();
        Dress(map, name, effects);
        map.Add(new Sunlight { Color = weather.Sun, Strength = weather.Strength, From = weather.From });
        map.Add(new QualityBasedActivator { Low = true, DisableGameObjects = true, GameObjectsToDisable = effects });
        map.Add(new GameModeBasedActivator
        {
            GameModeActivators = [Without(GameMode.Clash, "capture"), Without(GameMode.CaptureArea, "clash")],
        });
        return map;

        GameModeActivatorBundle Without(GameMode mode, string part) => new()
        {
            RunOnGameMode = mode, DisableFigurels = true, FigurelsToDisable = { Value = { map.Find(part) } },
        };
    }

    static void Dress(SceneObject part, string map, List<SceneObject> effects)
    {
        if (part.Name == "water") part.Add(new SpecificMaterial { materialKey = Scenery.KeyOf(map, "water") });
        else if (part.Name.StartsWith(Plants, StringComparison.Ordinal))
            part.Add(new SpecificMaterial { materialKey = Scenery.KeyOf(map, "plants") });
        else if (part.Name.StartsWith(Effect, StringComparison.Ordinal))
        {
            part.Add(EffectFiles.Trail(part.Name[Effect.Length..part.Name.LastIndexOf('_')]).Self);
            effects.Add(part);
        }
        else foreach (var child in part.Children) Dress(child, map, effects);
    }
}
