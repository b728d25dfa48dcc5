using System.Reflection;

namespace Engine.Behaviour;

/// <summary>A part of a behaviour graph. Its public fields are its settings and its slots.</summary>
public abstract class GraphNode
{
    Input[] inputs = [];

    /// <summary>The graph; there once all its nodes have been read.</summary>
    public BehaviourGraph Graph { get; private set; } = null!;

    internal IEnumerable<FieldInfo> Fields => GetType().GetFields(BindingFlags.Instance | BindingFlags.Public);

    internal virtual void Join(BehaviourGraph graph)
    {
        Graph = graph;
        inputs = [.. Fields.Select(field => field.GetValue(this)).OfType<Input>()];
        foreach (var input in inputs) input.Connect(graph);
    }

    /// <summary>Brings all that the node reads up to date, and tells how often that has changed.</summary>
    private protected long RefreshInputs()
    {
        var changes = 0L;
        foreach (var input in inputs) changes += input.Refresh();
        return changes;
    }

    /// <summary>The graph is complete and has its owner.</summary>
    protected internal virtual void OnCreated() { }
}

/// <summary>
/// Finds something out, when somebody asks for it and it may have changed; at most once in a tick of the graph.
/// </summary>
public abstract class Calculator : GraphNode
{
    long ticks = -1, seenChanges = -1;

    /// <summary>Calculates in every tick in which somebody asks.</summary>
    public bool Always;

    /// <summary>Whether something has changed that isn't read from an input.</summary>
    protected virtual bool IsDirty() => false;

    protected abstract void Calculate();

    internal void Refresh()
    {
        if (ticks == Graph.Ticks) return;
        ticks = Graph.Ticks;
        var changes = RefreshInputs();
        if (!(IsDirty() | Always | changes != seenChanges)) return;
        seenChanges = changes;
        Calculate();
    }
}

public enum Outcome { Running, Success, Failure }

/// <summary>Does something over one or many ticks, and tells how it went.</summary>
public abstract class BehaviourAction : GraphNode
{
    bool isRunning;

    internal virtual IReadOnlyList<BehaviourAction> Parts => [];

    protected virtual void OnEnter() { }
    protected abstract Outcome OnExecute();
    protected virtual void OnEnd() { }

    internal Outcome Execute()
    {
        if (!isRunning) OnEnter();
        isRunning = true;
        var outcome = OnExecute();
        if (outcome != Outcome.Running) End();
        return outcome;
    }

    /// <summary>Ends the action where it stands.</summary>
    internal void End()
    {
        if (!isRunning) return;
        isRunning = false;
        foreach (var part in Parts) part.End();
        OnEnd();
    }
}
