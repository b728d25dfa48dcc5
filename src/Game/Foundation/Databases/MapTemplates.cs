using Engine.Graphics;

namespace GameCore;

/// <summary>Makes a map of every arena model: "maps/brazil" shows "models/arena_brazil".</summary>
public static class MapTemplates
{
    const string Model = "models/arena_", Palette = "models/palette";

    public static void Define(World world)
    {
        var content = world.Content;
        foreach (var model in content.Keys.Where(key => key.StartsWith(Model, StringComparison.Ordinal)).ToList())
        {
            var map = $"maps/{model[Model.Length..]}";
            if (world.Options.IsHeadless) content.Define(map, () => new SceneObject()); // nobody looks at it
            else content.Define(map, () => content.Get<Model>(model).Build(Scenery(content)), model, Palette);
        }
    }

    static Material Scenery(Content content)
    {
        var paint = new Material(Shader.Diffuse) { MainTexture = content.Get<Texture>(Palette) };
        paint.SetFloat("_Rim", 0.12f);
        paint.SetFloat("_Gloss", 0);
        return paint;
    }
}
