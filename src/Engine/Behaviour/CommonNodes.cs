namespace Engine.Behaviour;

/// <summary>The kinds of nodes that every graph can use.</summary>
public static class CommonNodes
{
    public static readonly IReadOnlyList<Type> Kinds =
        [typeof(Sequence), typeof(Selector), typeof(Repeat), typeof(While), typeof(SetParameter), typeof(Mix), typeof(IsAtLeast)];
}

/// <summary>An action that is made of others.</summary>
public abstract class Composite : BehaviourAction
{
    public List<BehaviourAction> Do = [];

    private protected int at;

    internal override IReadOnlyList<BehaviourAction> Parts => Do;

    protected override void OnEnter() => at = 0;

    /// <summary>Goes from part to part, as long as they end in one way.</summary>
    private protected Outcome Walk(Outcome goOn)
    {
        for (; at < Do.Count; at++)
            if (Do[at].Execute() is var outcome && outcome != goOn) return outcome;
        return goOn;
    }
}

/// <summary>One after the other, until one fails.</summary>
public sealed class Sequence : Composite
{
    protected override Outcome OnExecute() => Walk(Outcome.Success);
}

/// <summary>The first that doesn't fail.</summary>
public sealed class Selector : Composite
{
    protected override Outcome OnExecute() => Walk(Outcome.Failure);
}

/// <summary>One after the other, again and again, however it went; a new round begins with a new tick.</summary>
public sealed class Repeat : Composite
{
    protected override Outcome OnExecute()
    {
        if (Walk(Outcome.Success) != Outcome.Running) at = 0;
        return Outcome.Running;
    }
}

/// <summary>One after the other, but ends with a failure as soon as a condition doesn't hold.</summary>
public sealed class While : Composite
{
    public Input<bool> condition = new();
    public bool Not;

    protected override Outcome OnExecute() =>
        condition.Or(false) == Not ? Outcome.Failure : Walk(Outcome.Success);
}

/// <summary>Writes a parameter of the graph.</summary>
public sealed class SetParameter : BehaviourAction
{
    public string Parameter = "";
    public Input<float> value = new();

    protected override Outcome OnExecute()
    {
        if (!value.TryRead(out var found)) return Outcome.Failure;
        Graph[Parameter] = found;
        return Outcome.Success;
    }
}

/// <summary>Something between two numbers: the first at 0, the second at 1.</summary>
public sealed class Mix : Calculator
{
    public Input<float> from = new(), to = new(), at = new();
    public readonly Output<float> result = new();

    protected override void Calculate() => result.Set(float.Lerp(from.Or(0), to.Or(0), at.Or(0.5f)));
}

public sealed class IsAtLeast : Calculator
{
    public Input<float> value = new(), limit = new();
    public readonly Output<bool> result = new();

    protected override void Calculate() => result.Set(value.Or(0) >= limit.Or(0));
}
