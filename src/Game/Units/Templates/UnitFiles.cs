/*
 * Loads the JSON files of units and shots into records, and answers lookups by name or key. The
 * constructor names each unit after its file, adds its habits, sorts and indexes them all, then
 * reads the shots. Parse does the reading, with two converters that turn the parts of a brain into
 * typed states and actions. These take off the fields that all kinds share, and keep the rest both
 * as typed settings and as text, which UnitCheck compares.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Units.Brains;

namespace Units;

/// <summary>Reads the records of all units and shots, once in a process; they never change.</summary>
public sealed class UnitFiles
{
    /// <summary>
    /// A copy, so that the two converters don't get into the shared options.
    /// </summary>
    static readonly JsonSerializerOptions format = new(DataFormat.Options)
    {
        Converters = { new StateConverter(), new ActionConverter() },
    };

    UnitFiles(string assetFolder)
    {
        var folder = Path.Combine(assetFolder, "data");
        // Files are listed in no promised order, so sorting by ordinal name keeps the list the
        // same everywhere.
        Units = Directory.EnumerateFiles(Path.Combine(folder, "units"), "*.json", SearchOption.AllDirectories)
            .Select(file => Read<UnitRecord>(file) with { Name = Path.GetFileNameWithoutExtension(file) })
            .Select(Habits.WithHabits)
            .OrderBy(unit => unit.Name, StringComparer.Ordinal).ToList();
        // Throws when two units have the same key, as two files of one name in different folders
        // would.
        byKey = Units.ToDictionary(unit => UnitTemplates.KeyOf(unit.Name));
        Shots = Read<Dictionary<string, ShotRecord>>(Path.Combine(folder, "shots.json"));
    }

    public static UnitFiles Of(World world) =>
        ReadOnce<UnitFiles>.Of(world.Options.AssetFolder, static folder => new(folder));

    readonly Dictionary<string, UnitRecord> byKey;

    public IReadOnlyList<UnitRecord> Units { get; }
    public IReadOnlyDictionary<string, ShotRecord> Shots { get; }

    public UnitRecord? Unit(string name) => byKey.GetValueOrDefault(UnitTemplates.KeyOf(name));

    /// <summary>The keys of all that a unit brings along, and what that brings along in turn.</summary>
    public IReadOnlyCollection<string> BroughtBy(UnitRecord unit)
    {
        // A key is followed only when first found, so a ring ends: from A, which needs B, which
        // needs A, it finds B, then A itself, and stops. A key that neither table knows is kept,
        // but leads no further.
        var (found, waiting) = (new HashSet<string>(), new Queue<string>(unit.Needs));
        while (waiting.TryDequeue(out var key))
            if (found.Add(key))
                foreach (var need in Shots.GetValueOrDefault(key)?.Needs ?? byKey.GetValueOrDefault(key)?.Needs ?? [])
                    waiting.Enqueue(need);
        return found;
    }

    static T Read<T>(string file)
    {
        try
        {
            return Parse<T>(File.ReadAllText(file));
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{file}: {error.Message}", error);
        }
    }

    /// <summary>
    /// A unit read this way has no name and no habits yet; the constructor adds both.
    /// </summary>
    public static T Parse<T>(string text) => JsonSerializer.Deserialize<T>(text, format)!;

    /// <summary>
    /// A state or an action is written as one object: what it is, with the settings of its kind beside those that all
    /// kinds have.
    /// </summary>
    abstract class PartConverter<TPart, TSettings>(IReadOnlyDictionary<string, Type> kinds) : JsonConverter<TPart>
        where TSettings : BrainPart
    {
        public override TPart Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            // Names count only in their exact case here, whatever the options say, so "kind" is
            // not taken for "Kind".
            var written = JsonNode.Parse(ref reader, new() { PropertyNameCaseInsensitive = false })!.AsObject();
            var kind = Take<string>(written, "Kind", options)
                ?? throw new JsonException("A part of a brain has no Kind.");
            if (!kinds.TryGetValue(kind, out var settings)) throw new JsonException($"There is no kind {kind}.");
            // Handed over as a function, so that Make can take the shared fields off before the
            // rest is read.
            return Make(written, rest => (TSettings)rest.Deserialize(settings, options)!, options);
        }

        protected abstract TPart Make(JsonObject written, Func<JsonObject, TSettings> settings,
            JsonSerializerOptions options);

        /// <summary>
        /// A missing field gives the default, such as priority 0 or no Show. A found one is
        /// removed, so that it isn't left among the settings.
        /// </summary>
        protected static T? Take<T>(JsonObject from, string name, JsonSerializerOptions options)
        {
            if (from[name] is not { } value) return default;
            from.Remove(name);
            return value.Deserialize<T>(options);
        }

        public override void Write(Utf8JsonWriter writer, TPart value, JsonSerializerOptions options) =>
            throw new NotSupportedException();
    }

    sealed class StateConverter() : PartConverter<StateRecord, StateObject>(BrainKinds.States)
    {
        protected override StateRecord Make(JsonObject written, Func<JsonObject, StateObject> settings,
            JsonSerializerOptions options)
        {
            var (priority, actions) =
                (Take<int>(written, "Priority", options), Take<List<ActionRecord>>(written, "Do", options));
            // A state written with Kind, Priority, Do and an attackMaxRange of 5 keeps only
            // {"attackMaxRange":5} as its text.
            return new(settings(written), priority, actions ?? []) { Settings = written.ToJsonString() };
        }
    }

    sealed class ActionConverter() : PartConverter<ActionRecord, ActionObject>(BrainKinds.Actions)
    {
        protected override ActionRecord Make(JsonObject written, Func<JsonObject, ActionObject> settings,
            JsonSerializerOptions options)
        {
            var duration = Take<float>(written, "For", options);
            var tell = Take<Brains.Action.EventTypes>(written, "Tell", options);
            var show = Take<AnimationState?>(written, "Show", options);
            return new(settings(written), duration, tell, show) { Settings = written.ToJsonString() };
        }
    }
}
