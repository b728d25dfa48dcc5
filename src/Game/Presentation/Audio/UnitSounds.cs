using System.Text.Json;

namespace GameCore.Audio;

/// <summary>
/// How a unit or a spell is heard: a line of "assets/data/unit_sounds.json". It names clips that many share, several
/// for the same when it is heard often.
/// </summary>
public sealed record UnitVoice
{
    public string Arrives { get; init; } = "";
    public string Idles { get; init; } = "";
    public string Moves { get; init; } = "";
    public string Attacks { get; init; } = "";
    public string Hits { get; init; } = "";

    /// <summary>The same for its second way of attacking.</summary>
    public string AttacksToo { get; init; } = "";
    public string HitsToo { get; init; } = "";

    /// <summary>Heard when the model does it.</summary>
    public string Steps { get; init; } = "";
    public string Leaps { get; init; } = "";
    public string Lands { get; init; } = "";
    public string Dies { get; init; } = "";

    public UnitAudioProfile ToProfile(World world)
    {
        return new()
        {
            initialSounds = Find(Arrives), idleSounds = Find(Idles), moveSounds = Find(Moves),
            primaryAttackSounds = Find(Attacks), primaryAttackHitSounds = Find(Hits), deathSounds = Find(Dies),
            secondaryAttackSounds = Find(AttacksToo), secondaryAttackHitSounds = Find(HitsToo),
            footStepSounds = Find(Steps), jumpSounds = Find(Leaps), fallDamageSounds = Find(Lands),
        };

        List<AssetReference> Find(string names) =>
            [.. names.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name =>
                world.Content.Reference($"sounds/{(name.Contains('/') ? "" : "units/")}{name}"))];
    }
}

/// <summary>The sound profiles of all units and spells, by the names of their cards.</summary>
public static class UnitSounds
{
    public const string Folder = "ScriptableObjects/Audio/UnitAudioProfiles";

    public static void Define(World world)
    {
        var lines = JsonSerializer.Deserialize<Dictionary<string, UnitVoice>>(
            world.Settings.Text("data/unit_sounds.json")!, DataFormat.Options)!;
        foreach (var (name, voice) in lines) world.Settings.Define($"{Folder}/{name}", () => voice.ToProfile(world));
    }

    public static UnitAudioProfile? Find(World world, string name) =>
        world.Settings.Load<UnitAudioProfile>($"{Folder}/{name}");
}
