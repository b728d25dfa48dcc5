namespace Utilities;

/// <summary>
/// Fills settings assets with their values: assets/data/settings holds a JSON file for each, named like its class.
/// </summary>
public static class SettingsFiles
{
    /// <summary>Makes the one asset of a settings type known. Without a file it keeps its class's values.</summary>
    public static void DefineSettings<T>(this World world) where T : ScriptableSingleton<T>, new() =>
        world.Settings.Define<T>($"{ScriptableSingleton<T>.Folder}/{typeof(T).Name}",
            $"data/settings/{typeof(T).Name}.json");
}
