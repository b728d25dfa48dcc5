/*
 * Turns JSON text into a tree of actions and a set of named calculators, then runs the tree one
 * tick at a time. The constructor reads every node first, then joins them all, which ties each
 * input to an output through OutputOf, and only then calls OnCreated on them. Tick drives the root
 * action, and calculators are worked out on demand when an input is read. Parameters are the state
 * that nodes and outside code share through the indexer.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Engine.Behaviour;

/// <summary>
/// How somebody decides and acts, as data: a tree of actions, and calculators that find out what the actions want to
/// know. Nodes refer to parameters and calculators by their names.
/// </summary>
public sealed class BehaviourGraph
{
    static readonly JsonDocumentOptions format = new()
    {
        AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip,
    };

    readonly Dictionary<string, Output<float>> parameters = new(StringComparer.Ordinal);
    readonly Dictionary<string, Calculator> calculators = new(StringComparer.Ordinal);
    readonly IReadOnlyDictionary<string, Type> kinds;
    readonly Sequence root;

    /// <summary>Reads a graph of nodes of certain kinds, for whoever is to behave so.</summary>
    public BehaviourGraph(string name, string text, IReadOnlyDictionary<string, Type> kinds, object owner)
    {
        (Name, Owner, this.kinds) = (name, owner, kinds);
        try
        {
            var written = JsonNode.Parse(text, documentOptions: format)!.AsObject();
            foreach (var (parameter, value) in Part("Parameters")) this[parameter] = (float)value!;
            foreach (var (calculator, node) in Part("Calculators"))
                calculators.Add(calculator, Read<Calculator>(node!.AsObject()));
            root = new() { Do = Actions(written["Do"]!.AsArray()) };

            JsonObject Part(string part) => written[part]?.AsObject() ?? [];
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or NullReferenceException)
        {
            // A missing "Do" ends here as a null reference, and a node of the wrong JSON shape as
            // an invalid operation.
            throw new InvalidDataException($"{name}: {error.Message}", error);
        }
        List<GraphNode> nodes = [.. calculators.Values, .. Below(root)];
        // Needs every calculator to be in place, since inputs look up their sources by name; so
        // calculators may refer to each other in any order.
        foreach (var node in nodes) node.Join(this);
        foreach (var node in nodes) node.OnCreated();
    }

    public string Name { get; }
    public object Owner { get; }
    public long Ticks { get; private set; }

    public float this[string parameter]
    {
        // An unknown parameter reads as 0 here, whereas an input that names one makes the
        // constructor throw.
        get => parameters.TryGetValue(parameter, out var value) ? value.Value : 0;
        set
        {
            // Inputs hold on to the Output itself, so a known one is reused; a new one would cut
            // them off.
            if (!parameters.TryGetValue(parameter, out var output)) parameters[parameter] = output = new();
            output.Set(value);
        }
    }

    /// <summary>Lets the actions go on.</summary>
    public void Tick()
    {
        // Calculators compare this number with that of their last refresh, so it has to rise
        // before the actions run.
        Ticks++;
        root.Execute();
    }

    static IEnumerable<BehaviourAction> Below(BehaviourAction action) => action.Parts.SelectMany(Below).Prepend(action);

    /// <summary>A parameter, the only output of a calculator, or "calculator.output".</summary>
    internal Output? OutputOf(string name)
    {
        if (parameters.TryGetValue(name, out var parameter)) return parameter;
        var dot = name.IndexOf('.', StringComparison.Ordinal);
        if (!calculators.TryGetValue(dot < 0 ? name : name[..dot], out var calculator)) return null;
        // "mix.result" gives the field "result" of "mix"; plain "mix" works only if it has exactly
        // one output.
        var found = calculator.Fields.Where(field => typeof(Output).IsAssignableFrom(field.FieldType)
            && (dot < 0 || field.Name == name[(dot + 1)..])).ToList();
        if (found is not [var slot]) return null;
        var output = (Output)slot.GetValue(calculator)!;
        // Through the owner an input refreshes the calculator before reading; a parameter's output
        // has none.
        output.owner = calculator;
        return output;
    }

    // ---- Reading ----

    List<BehaviourAction> Actions(JsonArray list) => [.. list.Select(node => Read<BehaviourAction>(node!.AsObject()))];

    T Read<T>(JsonObject written) where T : GraphNode
    {
        var kind = (string?)written["Kind"] ?? throw new JsonException("A node has no Kind.");
        if (!kinds.TryGetValue(kind, out var type) || !typeof(T).IsAssignableFrom(type))
            throw new JsonException($"There is no {typeof(T).Name} {kind}.");
        var node = (T)Activator.CreateInstance(type)!;
        foreach (var (name, value) in written)
        {
            if (name == "Kind") continue;
            var field = node.Fields.FirstOrDefault(field => field.Name == name)
                ?? throw new JsonException($"{kind} has no {name}.");
            // An input only keeps its JSON for now, because the calculator it names may not have
            // been read yet.
            if (field.GetValue(node) is Input input) input.written = value;
            else
                field.SetValue(node, field.FieldType == typeof(List<BehaviourAction>)
                    ? Actions(value!.AsArray()) : value.Deserialize(field.FieldType, DataFormat.Options));
        }
        return node;
    }
}
