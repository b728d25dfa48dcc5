using GameCore.Audio;
using Units;

namespace Game.Presentation;

/// <summary>
/// Finds units that would stand still, shoot nothing or fall silent because a name in a table is wrong.
/// </summary>
public static class LooksCheck
{
    /// <summary>Sentences that say where to look; none when all is well.</summary>
    public static List<string> Run(World world)
    {
        var (faults, moves, effects) = (new List<string>(), UnitMoves.Of(world), EffectFiles.Of(world));
        foreach (var (name, line) in moves)
            foreach (var word in line.Actions.Where(word => !UnitAnimationController.Actions.Contains(word)))
                faults.Add($"{name}: nobody knows how to \"{word}\".");
        foreach (var (name, look) in UnitLook.All(world))
        {
            if (!ZarnPrefabs.Names.Contains(name)) faults.Add($"looks.json: there is no unit {name}.");
            if (look.Moves is { } own && !moves.ContainsKey($"{own}AnimationController"))
                faults.Add($"{name}: moves.json has no line {own}AnimationController.");
            foreach (var effect in new[] { look.Muzzle, look.Hit, look.Death }.OfType<string>())
                if (!effects.ContainsKey(effect)) faults.Add($"{name}: there is no effect {effect}.");
        }
        foreach (var unit in UnitFiles.Of(world).Units.Where(unit => unit.Model.Length > 0))
            if (!moves.ContainsKey($"{UnitLook.Of(world, unit.Name).Moves ?? unit.Name}AnimationController"))
                faults.Add($"{unit.Name}: moves.json has no line for it.");
        if (!world.Options.IsHeadless) world.Run(() => faults.AddRange(SoundCheck.Run(world)));
        return faults;
    }
}
