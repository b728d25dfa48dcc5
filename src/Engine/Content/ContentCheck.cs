/*
 * Tries out a world's content and gathers what goes wrong as sentences in one list. Run does the
 * plain look-ups itself; for each key and scene CheckUse then loads the needs, builds the thing
 * and listens to what it asks for meanwhile. What a build or the load of a setting throws becomes
 * a sentence too, so one broken asset does not hide the others.
 */
namespace Engine;

/// <summary>Finds what would only fail while somebody plays: missing assets, broken tables, undeclared needs.</summary>
public static class ContentCheck
{
    /// <summary>Checks all that a world has defined, in sentences that say where to look. Steps the world.</summary>
    public static List<string> Run(World world)
    {
        var content = world.Content;
        var faults = new List<string>();
        world.Run(() => CheckSettings(world.Settings, faults));
        faults.AddRange(content.Catalogue.Clashes);
        faults.AddRange(content.Catalogue.Packs.Where(pack => pack.Files.Count == 0 && pack.Labels.Count > 0)
            .Select(pack => $"The pack {pack} holds no file."));

        var missing = content.Wanted.Where(wanted => !content.Has(wanted.Key)).ToList();
        faults.AddRange(missing.Select(wanted => $"{wanted.By} asks for {wanted.Key}, which does not exist."));
        // Whoever asks for something missing is skipped below, as its build would stumble over the
        // gap that is already reported.
        var broken = missing.Select(wanted => wanted.By).ToHashSet();
        foreach (var key in content.Keys.Where(key => !broken.Contains(key)).ToList())
            CheckUse(world, key, [key], () => _ = (content.Find<Asset>(key) as Template)?.Sample, faults);
        foreach (var scene in world.Scenes.Definitions.Where(scene => !broken.Contains(scene.Name)))
            CheckUse(world, scene.Name, scene.Needs, () => scene.Build().Count(), faults);
        return faults;
    }

    static void CheckSettings(Settings assets, List<string> faults)
    {
        foreach (var path in assets.Paths)
            try
            {
                if (assets.Load<Asset>(path) is IChecked asset)
                    faults.AddRange(asset.Faults().Select(fault => $"{path}: {fault}"));
            }
            catch (Exception error)
            {
                faults.Add($"{path}: {error.Message}");
            }
    }

    /// <summary>Loads what something needs, builds it, and watches whether it uses anything else.</summary>
    static void CheckUse(World world, string name, IReadOnlyList<string> needs, Action build, List<string> faults)
    {
        var handles = needs.Select(world.Content.Load<Asset>).ToList();
        // A handle gets its result or error in the next step at the earliest, so the loop below
        // would find no Error without this.
        world.Step();
        foreach (var handle in handles)
            if (handle.Error is { } error) faults.Add($"{name}: {error.Message}");
        var known = needs.SelectMany(world.Content.WithNeeds).ToHashSet();
        void Watch(string asked)
        {
            if (!known.Contains(asked)) faults.Add($"{name} uses {asked} without naming it among its needs.");
        }

        // Listening starts after the loads, so that only what the build asks for is compared with
        // the known needs.
        world.Content.Asked += Watch;
        try
        {
            if (handles.TrueForAll(handle => handle.Error is null)) world.Run(build);
        }
        catch (Exception error)
        {
            faults.Add($"{name}: {error.Message}");
        }
        world.Content.Asked -= Watch;
        // Given back only after the build, which needs them held; a failed handle has released
        // itself and ignores this.
        foreach (var handle in handles) handle.Release();
    }
}
