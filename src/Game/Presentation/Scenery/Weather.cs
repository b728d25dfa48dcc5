using System.Text.Json;
using Engine.Graphics;

namespace GameCore;

/// <summary>The light and the sky of a map: a line of "assets/data/weather.json".</summary>
public sealed record Weather
{
    public Color Sun { get; init; } = "#FFF5E0";
    public float Strength { get; init; } = 1.02f;

    /// <summary>Towards the sun.</summary>
    public Vector3 From { get; init; } = new(-0.52f, 0.77f, -0.38f);

    /// <summary>What shines down, what is seen far away, and what the ground throws back.</summary>
    public Color Top { get; init; } = "#8E99B3";
    public Color Horizon { get; init; } = "#C9DCEB";
    public Color Ground { get; init; } = "#8B7E89";

    public static Weather Of(World world, string map) =>
        JsonSerializer.Deserialize<Dictionary<string, Weather>>(
            File.ReadAllText(Path.Combine(world.Options.AssetFolder, "data", "weather.json")), DataFormat.Options)!
            .GetValueOrDefault(map) ?? new();

    public Material Sky()
    {
        var sky = new Material(Shader.Sky);
        sky.SetColor("_TopColor", Top);
        sky.SetColor("_HorizonColor", Horizon);
        sky.SetColor("_BottomColor", Ground);
        return sky;
    }
}
