using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>
/// One aspect of one thing while tweens move it. It keeps apart where the thing rests and what rides on top: so a card
/// can be shaken while it slides, blows add up, and nothing is left behind when they end. Where tweens would move the
/// same number to different places, the one that began last does.
/// </summary>
sealed class Channel
{
    Vector4 rest, riding, shown;
    Vector128<int> owners; // the tween that moves each number
    int riders;

    public Destroyable Target { get; private set; } = null!;
    public Aspect Aspect { get; private set; } = null!;
    public int Users { get; set; }

    public void Open(Destroyable target, Aspect aspect)
    {
        (Target, Aspect) = (target, aspect);
        (riding, owners, riders) = (default, default, 0);
        rest = shown = aspect.Get(target);
    }

    /// <summary>Waits to be used again.</summary>
    public void Close() => Target = null!;

    public Vector4 Rest
    {
        get
        {
            Notice();
            return rest;
        }
    }

    public void Own(int tween, Vector128<int> lanes) =>
        owners = Vector128.ConditionalSelect(lanes, Vector128.Create(tween), owners);

    /// <summary>Moves the numbers that the tween still owns.</summary>
    public void Move(int tween, Vector4 value)
    {
        var own = Vector128.Equals(owners, Vector128.Create(tween));
        if (own == Vector128<int>.AllBitsSet && riders == 0)
        {
            Aspect.Set(Target, rest = shown = value);
            return;
        }
        if (own == Vector128<int>.Zero) return;
        Notice();
        rest = Select(own, value, rest);
        Show();
    }

    /// <summary>Moves the place of rest by some way, whoever owns it.</summary>
    public void Push(Vector4 way)
    {
        Notice();
        rest = Aspect.Add(rest, way);
        Show();
    }

    public void Mount()
    {
        Notice();
        riders++;
    }

    /// <summary>Changes what rides on top.</summary>
    public void Ride(Vector4 change)
    {
        Notice();
        riding += change;
        Show();
    }

    public void Dismount(Vector4 left)
    {
        Notice();
        riding = --riders == 0 ? default : riding - left;
        if (!Target.IsDestroyed) Show();
    }

    /// <summary>Where somebody else has put the thing since, it rests from now on.</summary>
    void Notice()
    {
        if (Target.IsDestroyed) return;
        var now = Aspect.Get(Target);
        if (now == shown) return;
        var same = Vector128.Equals(now.AsVector128(), shown.AsVector128()).AsInt32();
        rest = Aspect.IsRotation ? now : Select(same, rest, now);
        shown = now;
    }

    void Show()
    {
        Aspect.Set(Target, riders == 0 ? rest : Aspect.Add(rest, riding));
        shown = Aspect.Get(Target); // it may have been rounded or limited
    }

    public static Vector4 Select(Vector128<int> lanes, Vector4 yes, Vector4 no) =>
        Vector128.ConditionalSelect(lanes.AsSingle(), yes.AsVector128(), no.AsVector128()).AsVector4();
}
