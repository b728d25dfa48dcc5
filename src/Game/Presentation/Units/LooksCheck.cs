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
            foreach (var effect in new[]
                { look.Muzzle, look.Hit, look.Death, look.Stream, look.Around, look.Status }.OfType<string>())
                if (!effects.ContainsKey(effect)) faults.Add($"{name}: there is no effect {effect}.");
        }
        foreach (var unit in UnitFiles.Of(world).Units.Where(unit => unit.Model.Length > 0))
        {
            var look = UnitLook.Of(world, unit.Name);
            var controller = $"{look.Moves ?? unit.Name}AnimationController";
            if (!moves.TryGetValue(controller, out var line))
                faults.Add($"{unit.Name}: moves.json has no line {controller}.");
            else if (unit.Brain is not null && line.Attack.Contains("shot") && !UnitFigure.Shoots(unit, look))
                faults.Add($"{unit.Name}: it shoots, but looks.json names no shot.");
        }
        foreach (var spell in SpellTemplates.Names)
        {
            if (!SpellLooks.Names.Contains(spell)) faults.Add($"{spell}: nothing is seen of it.");
            foreach (var effect in SpellLooks.EffectsOf(spell).Where(effect => !effects.ContainsKey(effect)))
                faults.Add($"{spell}: there is no effect {effect}.");
        }
        if (!world.Options.IsHeadless) world.Run(() => faults.AddRange(SoundCheck.Run(world)));
        return faults;
    }
}
