using System.Text.Json;

namespace GameCore.Audio;

/// <summary>The sound profiles of all units, composed of shared clips in "assets/data/unit_sounds.json".</summary>
public static class UnitSounds
{
    public const string Folder = "ScriptableObjects/Audio/UnitAudioProfiles";

    public static void Define(World world)
    {
        using var file = JsonDocument.Parse(world.Assets.Text("data/unit_sounds.json")!,
            new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        foreach (var profile in file.RootElement.EnumerateObject())
        {
            var text = profile.Value.GetRawText();
            world.Assets.Define($"{Folder}/{profile.Name}", () =>
                JsonSerializer.Deserialize<UnitAudioProfile>(text, DataFormat.Options)!);
        }
    }

    public static UnitAudioProfile? Find(World world, string name) =>
        world.Assets.Load<UnitAudioProfile>($"{Folder}/{name}");
}
