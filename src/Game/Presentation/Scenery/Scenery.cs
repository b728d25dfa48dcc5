using Engine.Graphics;

namespace Game.Presentation;

/// <summary>
/// The materials of what surrounds a battle. Plants bend in the wind and water moves, unless the device is weak.
/// </summary>
static class Scenery
{
    static readonly (string Kind, Shader Shader)[] moving = [("plants", Shader.Plant), ("water", Shader.Water)];

    public static string KeyOf(string map, string kind) => $"scenery/{map}/{kind}";

    public static void Define(Content content, string map, string model)
    {
        foreach (var (kind, shader) in moving)
            foreach (var quality in Enum.GetValues<QualityType>())
                content.Define($"{KeyOf(map, kind)}/{SpecificMaterial.ConvertEnumToAddressableLabel(quality)}",
                    () => Paint(content.Get<Model>(model), quality == QualityType.Low ? Shader.Diffuse : shader), model);
    }

    public static Material Paint(Model model, Shader shader)
    {
        var material = new Material(shader) { MainTexture = model.Texture };
        material.SetFloat("_Rim", 0.12f);
        material.SetFloat("_Gloss", shader == Shader.Water ? 0.3f : 0);
        return material;
    }
}
