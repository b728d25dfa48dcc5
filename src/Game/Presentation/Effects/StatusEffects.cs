namespace Game.Presentation;

/// <summary>How units look while something lasts on them, by the name of the effect that rises from their bodies.</summary>
public sealed class StatusEffects
{
    /// <summary>Their alpha says how much the body shines.</summary>
    static readonly Dictionary<string, Color> colors = new()
    {
        ["Burning"] = "#FFB27A1C", ["Poisoned"] = "#C4F0881C", ["Stunned"] = "#B4E6FF1C",
        ["Hastened"] = "#FFF0B81C", ["Furious"] = "#FF9AB81C", ["Mended"] = "#D2FFD81C",
    };

    readonly Dictionary<string, StatusEffect> made = [];

    public static IReadOnlyCollection<string> Names => colors.Keys;

    /// <summary>To be asked once the effects are in memory.</summary>
    public static StatusEffect Of(World world, string name)
    {
        var made = world.Slot<StatusEffects>().made;
        if (!made.TryGetValue(name, out var effect))
            made[name] = effect = new()
            {
                Name = name, StatusColor = colors[name],
                StatusParticlePrefab = world.Content.Find<Template>(EffectFiles.KeyOf(name)),
            };
        return effect;
    }
}
