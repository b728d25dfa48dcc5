namespace Engine;

/// <summary>
/// What the tweens of a world share: their default ease, and the parts that they are made of, used again.
/// </summary>
public sealed class Tweens
{
    readonly Stack<Chain> chains = new();
    readonly Stack<Step> steps = new();
    readonly Stack<Channel> spare = new();
    readonly Dictionary<(Destroyable, Aspect), Channel> channels = [];
    int lastId;

    public static Tweens Current => World.Current.Slot<Tweens>();

    /// <summary>The ease of all tweens that name none.</summary>
    public Ease DefaultEase { get; set; } = Ease.OutQuad;

    internal Chain NewChain() => chains.TryPop(out var chain) ? chain : new(this);
    internal Step NewStep() => steps.TryPop(out var step) ? step : new(this);
    internal void Recycle(Chain chain) => chains.Push(chain);
    internal void Recycle(Step step) => steps.Push(step);

    internal int NextId() => ++lastId;

    internal Channel Open(Destroyable target, Aspect aspect)
    {
        if (!channels.TryGetValue((target, aspect), out var channel))
        {
            if (!spare.TryPop(out channel)) channel = new();
            channel.Open(target, aspect);
            channels.Add((target, aspect), channel);
        }
        channel.Users++;
        return channel;
    }

    internal void Close(Channel channel)
    {
        if (--channel.Users > 0) return;
        channels.Remove((channel.Target, channel.Aspect));
        channel.Close();
        spare.Push(channel);
    }
}
