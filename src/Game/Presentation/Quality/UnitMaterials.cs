using Engine.Graphics;

namespace Game.Presentation;

/// <summary>
/// The materials that all units wear: one palette picture, whose rows are the skins. Each has a variant for weak devices
/// without rim and gloss.
/// </summary>
public static class UnitMaterials
{
    static readonly string[] skins = ["own", "enemy", "own_ruin", "enemy_ruin"];

    public static string KeyOf(string skin, bool isLow = false) => $"materials/{skin}{(isLow ? "_low" : "")}";

    public static IEnumerable<string> Keys => skins.SelectMany(skin => new[] { KeyOf(skin), KeyOf(skin, isLow: true) });

    public static void Define(World world)
    {
        for (var i = 0; i < skins.Length; i++)
        {
            var row = i;
            world.Content.Define(KeyOf(skins[i]), () => Make(world, row, isLow: false), "models/palette");
            world.Content.Define(KeyOf(skins[i], isLow: true), () => Make(world, row, isLow: true), "models/palette");
        }
    }

    static MaterialList Make(World world, int row, bool isLow)
    {
        var material = new Material(Shader.Diffuse)
        {
            Name = skins[row],
            MainTexture = world.Content.Get<Texture>("models/palette"),
            TextureOffset = new(0, row * 0.25f),
        };
        if (!isLow) return new(material);
        material.SetFloat("_Rim", 0);
        material.SetFloat("_Gloss", 0);
        return new(material);
    }
}
