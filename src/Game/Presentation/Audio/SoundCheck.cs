namespace GameCore.Audio;

/// <summary>Finds everybody who would be silent: sounds that nobody has made, and units without a line in the table.</summary>
public static class SoundCheck
{
    public static IEnumerable<string> Run(World world)
    {
        var (data, sounds) = (AudioData.Instance, UISounds.Instance);
        var music = data.StateAudioBundles.SelectMany(static bundle => bundle.StateAmbient.Append(bundle.StateMusicReference))
            .Concat(data.Match.All);
        foreach (var (table, references) in new (string, IEnumerable<AssetReference?>)[]
        {
            ("AudioData.json", music), ("UISounds.json", sounds.All),
            ("unit_sounds.json", world.Settings.LoadAll<UnitAudioProfile>(UnitSounds.Folder).SelectMany(static profile => profile.AllSounds)),
        })
            foreach (var sound in references)
                if (sound is not { IsValid: true }) yield return $"{table}: there is no sound {sound?.Key ?? "for every entry"}.";
        foreach (var type in Enum.GetValues<SoundType>())
            if (sounds.Find($"{type}") is null) yield return $"UISounds has no entry for {type}.";

        foreach (var unit in UnitFiles.Of(world).Units.Where(static unit => unit.Model.Length > 0))
            if (UnitSounds.Find(world, unit.Name) is null) yield return $"unit_sounds.json has no line for {unit.Name}.";
    }
}
