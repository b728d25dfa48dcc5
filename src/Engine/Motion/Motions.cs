namespace Engine;

/// <summary>Something that moves a little in every frame until it is done.</summary>
interface IMotion
{
    /// <summary>Moves on to the present time. False when there is nothing left to do.</summary>
    bool Advance(Clock time);

    /// <summary>Gives up after an error, which has been logged.</summary>
    void Abandon();
}

/// <summary>All tweens and animators of a world that are under way, in the order in which they began.</summary>
sealed class Motions
{
    readonly List<IMotion> moving = [];
    World? world;

    public World World => world!;

    public static Motions Of(World world)
    {
        var motions = world.Slot<Motions>();
        if (motions.world is null)
        {
            motions.world = world;
            world.On(Phase.Animate, motions.Advance);
        }
        return motions;
    }

    public IReadOnlyList<IMotion> Moving => moving;

    public void Add(IMotion motion) => moving.Add(motion);

    void Advance()
    {
        var (count, kept) = (moving.Count, 0); // what begins on the way waits for the next frame
        for (var i = 0; i < count; i++)
        {
            var motion = moving[i];
            if (Advance(motion)) moving[kept++] = motion;
        }
        if (kept < count) moving.RemoveRange(kept, count - kept);
    }

    bool Advance(IMotion motion)
    {
        try
        {
            return motion.Advance(World.Time);
        }
        catch (Exception error)
        {
            World.Logger.Exception(error);
            motion.Abandon();
            return false;
        }
    }
}
