namespace Game.Presentation;

/// <summary>
/// By its light one sees whose a shot, a beam or a bolt is. The table of effects has that of the own side: those that
/// tell sides apart have a twin for the enemy's.
/// </summary>
public static class SideLight
{
    static readonly Color own = "#63D8FF", enemy = "#FFB23E";

    static readonly Dictionary<Color, Color> enemys = new() { [own] = enemy, ["#8CF4FF"] = "#FFD072" };

    public static Color Of(bool isEnemy) => isEnemy ? enemy : own;

    /// <summary>What the enemy has instead of a colour; others are the same for both.</summary>
    internal static Color ForEnemy(Color color) => enemys.TryGetValue(color with { A = 1 }, out var other) ? other with { A = color.A } : color;

    internal static string TwinOf(string effect) => $"Enemy{effect}";

    /// <summary>The name of an effect as a side has it.</summary>
    public static string Of(bool isEnemy, string effect) =>
        isEnemy && EffectFiles.Of(World.Current)[effect].HasSides ? TwinOf(effect) : effect;
}
