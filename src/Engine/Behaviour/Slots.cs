using System.Text.Json.Nodes;

namespace Engine.Behaviour;

/// <summary>Where a calculator puts what it has found out.</summary>
public abstract class Output
{
    internal Calculator? owner;

    /// <summary>Counts how often the value has become another one.</summary>
    internal long changes;
}

public sealed class Output<T> : Output
{
    public T? Value { get; private set; }
    public bool HasValue { get; private set; }

    public void Set(T value)
    {
        if (HasValue && EqualityComparer<T>.Default.Equals(Value, value)) return;
        (Value, HasValue) = (value, true);
        changes++;
    }

    public void Clear()
    {
        if (!HasValue) return;
        (Value, HasValue) = (default, false);
        changes++;
    }
}

/// <summary>What a node reads: a constant, a parameter of the graph, or what a calculator puts out.</summary>
public abstract class Input
{
    internal JsonNode? written;

    internal abstract void Connect(BehaviourGraph graph);

    /// <summary>Brings the source up to date, and tells how often it has changed.</summary>
    internal abstract long Refresh();
}

public sealed class Input<T> : Input
{
    Output<T>? source;

    public bool TryRead([System.Diagnostics.CodeAnalysis.MaybeNullWhen(false)] out T value)
    {
        source?.owner?.Refresh();
        value = source is { HasValue: true } ? source.Value : default;
        return source is { HasValue: true };
    }

    public T Or(T otherwise) => TryRead(out var value) ? value : otherwise;

    internal override void Connect(BehaviourGraph graph)
    {
        if (written is JsonValue text && text.TryGetValue(out string? name))
            source = graph.OutputOf(name) as Output<T>
                ?? throw new InvalidDataException($"{graph.Name}: {name} gives no {typeof(T).Name}.");
        else if (written is not null)
            (source = new()).Set(System.Text.Json.JsonSerializer.Deserialize<T>(written, DataFormat.Options)!);
    }

    internal override long Refresh()
    {
        source?.owner?.Refresh();
        return source?.changes ?? 0;
    }
}
