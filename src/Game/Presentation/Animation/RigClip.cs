using System.Collections;

namespace Game.Presentation;

/// <summary>
/// How a part moves, as an animator thinks of it. Degrees for the first three; units away from its rest for the next
/// three; then factors: of height, with the volume kept, of all of it, and of its length.
/// </summary>
public enum Move { Nod, Turn, Roll, Side, Rise, Ahead, Squash, Size, Length }

/// <summary>Writes a clip for a rig as a table of parts and moves. Parts that the model lacks are left out.</summary>
public sealed class RigClip(Rig rig, string name, bool loops = false) : IEnumerable
{
    readonly AnimationClip clip = new(name, loops);

    public void Add(string part, Move move, params ReadOnlySpan<Key> keys)
    {
        if (rig.Find(part) is not var (path, rest)) return;
        switch (move)
        {
            case Move.Nod or Move.Turn or Move.Roll:
                clip.Add(path, Aspect.Rotation, (Axis)(1 << (int)move), keys);
                break;
            case Move.Squash:
                clip.Add(path, Aspect.Scale, Axis.Y, keys);
                clip.Add(path, Aspect.Scale, Axis.X | Axis.Z, Change(keys, static height => 1 / MathF.Sqrt(height)));
                break;
            case Move.Size:
                clip.Add(path, Aspect.Scale, keys);
                break;
            case Move.Length:
                clip.Add(path, Aspect.Scale, Axis.Z, keys);
                break;
            default:
                var axis = move - Move.Side;
                clip.Add(path, Aspect.Position, (Axis)(1 << axis), Change(keys, way => rest[axis] + way));
                break;
        }
    }

    /// <summary>Calls whoever listens to the animator.</summary>
    public void Add(float time, string call) => clip.Add(time, call);

    /// <summary>Swings a part to and fro, from one value to the other.</summary>
    public void Add(string part, Move move, float from, float to, float period, int times)
    {
        var keys = new Key[times * 2 + 1];
        for (var i = 0; i < keys.Length; i++) keys[i] = (i * period / 2, i % 2 == 0 ? from : to);
        Add(part, move, keys);
    }

    static Key[] Change(ReadOnlySpan<Key> keys, Func<float, float> change)
    {
        var changed = keys.ToArray();
        foreach (ref var key in changed.AsSpan()) key = key with { Value = change(key.Value) };
        return changed;
    }

    public static implicit operator AnimationClip(RigClip made) => made.clip;

    IEnumerator IEnumerable.GetEnumerator() => ((IEnumerable)clip).GetEnumerator();
}
