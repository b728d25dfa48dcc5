namespace Engine.Network;

/// <summary>
/// The place and yaw of an entity. Bound to a scene object, it reads that object on the owner and moves it smoothly
/// everywhere else, a little behind the latest news, so that there is always a next place to move to.
/// </summary>
public sealed class NetworkTransform(int index)
{
    internal const int Width = 3 * 13 + 16;
    const float SnapDistance = 10;

    static readonly Grid axis = new(-40, 41.91), turn = new(0, 655.35);

    readonly record struct Sample(double Time, Vector3 Position, float Yaw);

    readonly Sample[] samples = new Sample[8]; // the newest last
    int count;
    SceneObject? target;
    bool isResting = true;

    internal int Index => index;

    /// <summary>Ties the property to a scene object, on every peer.</summary>
    public void Bind(SceneObject target) => this.target = target;

    /// <summary>The bound object's place as it travels; the last one when there is none.</summary>
    internal ulong Take(ulong last) => target == null ? last : Pack(target.Position, Angles.Of(target.Rotation).Y);

    internal static ulong Pack(Vector3 place, float yaw) =>
        axis.Pack(place.X) | (ulong)axis.Pack(place.Y) << 13 | (ulong)axis.Pack(place.Z) << 26
        | (ulong)turn.Pack(Angles.Wrap(yaw)) << 39;

    internal static (Vector3 Position, float Yaw) Unpack(ulong bits) =>
        (new(Axis(bits), Axis(bits >> 13), Axis(bits >> 26)), turn.Unpack((uint)(bits >> 39) & 0xFFFF));

    static float Axis(ulong bits) => axis.Unpack((uint)bits & 0x1FFF);

    /// <summary>
    /// Takes in a place that the owner reported, and until when, by its reports, the entity had not moved.
    /// </summary>
    internal void Receive(ulong bits, int ticks, int stillUntilTicks)
    {
        var (time, stillUntil) = (ServerClock.Seconds(ticks), ServerClock.Seconds(stillUntilTicks));
        var (position, yaw) = Unpack(bits);
        if (count > 0 && samples[count - 1].Time < stillUntil) Add(samples[count - 1] with { Time = stillUntil });
        else if (count == 0 && target != null) Add(new(stillUntil, target.Position, Angles.Of(target.Rotation).Y));
        Add(new(time, position, yaw));
        isResting = false;
    }

    void Add(Sample sample)
    {
        if (count == samples.Length) Array.Copy(samples, 1, samples, 0, --count);
        samples[count++] = sample;
    }

    /// <summary>Puts the bound object where it was at a time of the owner's clock.</summary>
    internal void Show(double time)
    {
        if (isResting || target == null) return;
        var next = 0;
        while (next < count && samples[next].Time <= time) next++;
        isResting = next == count;
        var to = samples[Math.Min(next, count - 1)];
        var from = samples[Math.Max(next - 1, 0)];
        var isFar = Vector3.Distance(target.Position, samples[count - 1].Position) > SnapDistance;
        if (isFar) (from, to, isResting, count) = (samples[count - 1], samples[count - 1], true, 0);
        var part = from == to ? 1 : (float)((time - from.Time) / (to.Time - from.Time));
        target.Position = Vector3.Lerp(from.Position, to.Position, part);
        target.Rotation = Angles.Yaw(from.Yaw + Angles.Difference(from.Yaw, to.Yaw) * part);
    }
}
