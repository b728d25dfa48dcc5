using Engine.Graphics;

namespace Units;

/// <summary>
/// Finds what units look like: a model of a unit's own name, however that is spelled, else what its record names.
/// </summary>
sealed class Wardrobe(World world)
{
    readonly Dictionary<string, string> models = Directory.EnumerateFiles(world.Assets.File("models"), "*.glb")
        .Select(file => Path.GetFileNameWithoutExtension(file)).ToDictionary(Letters);

    static string Letters(string name) => name.Replace("_", "", StringComparison.Ordinal).ToLowerInvariant();

    public UnitRecord Dress(UnitRecord unit) =>
        models.TryGetValue(Letters(unit.Name), out var own) ? unit with { Model = own } : unit;

    public bool Has(string model) => models.ContainsKey(Letters(ModelOf(model)));

    /// <summary>The model to which a look belongs: "effects" for "effects/bomb".</summary>
    public static string ModelOf(string look) => look.Split('/')[0];

    /// <summary>The body of a unit, which has to be loaded.</summary>
    public static SceneObject Build(World world, UnitRecord unit) => unit.Model.Split('/') is [_, var piece]
        ? ShotRecord.Body(world, piece, unit.Height)
        : world.Content.Get<Model>($"models/{unit.Model}").Build();
}
