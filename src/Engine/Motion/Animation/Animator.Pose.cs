using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>How the curves of a state reach the object.</summary>
public sealed partial class Animator
{
    struct Slot
    {
        public Destroyable? Target;
        public Aspect Aspect;
        public Vector128<int> Lanes;
        public Vector4 Rest, From, Shown, Next;
    }

    Slot[]? slots;

    /// <summary>Finds what the clips move. Where it is now, it rests in states that do not move it.</summary>
    Slot[] Bind()
    {
        var found = new Slot[plan.Slots.Count];
        for (var i = 0; i < found.Length; i++)
        {
            var (part, aspect, axes) = plan.Slots[i];
            var target = Self.Find(part) is { } node ? aspect.Find(node) : null;
            if (target is null) Warn("part", part);
            var value = target is null ? default : aspect.Get(target);
            found[i] = new() { Target = target, Aspect = aspect, Lanes = Aspect.Lanes(axes), Rest = value };
        }
        return found;
    }

    /// <summary>Keeps the present pose, to blend from.</summary>
    void Remember()
    {
        foreach (ref var slot in (slots ??= Bind()).AsSpan())
        {
            if (slot.Target is not { IsDestroyed: false } target) continue;
            slot.From = slot.Shown = slot.Aspect.Get(target);
        }
    }

    void Show()
    {
        var all = slots.AsSpan();
        foreach (ref var slot in all)
            slot.Next = slot.Aspect.IsRotation ? Angles.Of(slot.Rest.AsQuaternion()).AsVector4() : slot.Rest;
        foreach (var (index, lanes, curve) in plan.States[current].Tracks)
            all[index].Next = Channel.Select(lanes, new(curve.At(time)), all[index].Next);

        var blend = fade >= fadeLength ? 1 : fade / fadeLength;
        foreach (ref var slot in all)
        {
            if (slot.Target is not { IsDestroyed: false } target) continue;
            var value = slot.Aspect.IsRotation ? Angles.Rotation(slot.Next.AsVector3()).AsVector4() : slot.Next;
            if (blend < 1) value = slot.Aspect.Mix(slot.From, value, blend);
            if (value == slot.Shown) continue; // what stands still is free to be moved by others
            slot.Shown = value;
            if (!slot.Aspect.IsRotation) value = Channel.Select(slot.Lanes, value, slot.Aspect.Get(target));
            slot.Aspect.Set(target, value);
        }
    }
}
