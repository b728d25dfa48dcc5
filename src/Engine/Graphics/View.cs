using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>What can be drawn in one go: the same triangles in the same way. Only place and surface differ.</summary>
public readonly record struct Batch(Mesh Mesh, int Slot, Shader Shader, Blending Blending, Texture? Texture,
    Texture? Noise)
{
    public bool Equals(Batch other) => ReferenceEquals(Mesh, other.Mesh) && Slot == other.Slot
        && ReferenceEquals(Shader, other.Shader) && Blending == other.Blending
        && ReferenceEquals(Texture, other.Texture) && ReferenceEquals(Noise, other.Noise);

    public override int GetHashCode() =>
        (RuntimeHelpers.GetHashCode(Mesh) * 31 + Slot) * 31 + RuntimeHelpers.GetHashCode(Texture);
}

/// <summary>A batch and its stretch of the ordered instances.</summary>
public readonly record struct Run(Batch Batch, int First, int Count);

/// <summary>
/// What a camera, or the sun, sees in a frame: surfaces in their order of drawing. Solid ones go by batch, from near to
/// far, and so do the batches; those one sees through go from far to near.
/// </summary>
public sealed class View
{
    /// <summary>What is larger than this lies behind most of the rest, and comes after it: hidden pixels cost little.</summary>
    const float Ground = 8;

    /// <summary>The part of a solid surface's key that says how far away it is.</summary>
    const long Distance = (1L << 29) - 1;

    readonly Dictionary<Batch, int> numbers = [];
    readonly List<Batch> batches = [];
    readonly List<Run> runs = [];
    readonly Vector4[] planes = new Vector4[6];
    Instance[] instances = new Instance[256];
    long[] keys = new long[256];
    int[] order = new int[256], batchOf = new int[256];
    long[] meanDistances = new long[64];
    int[] nearest = new int[64], places = new int[64];
    Vector3 eye, forward;
    int solidRuns;

    /// <summary>Whether only shapes count, because the sun is looking.</summary>
    public bool IsForShadows { get; private set; }

    public Quaternion Rotation { get; private set; }
    public int Count { get; private set; }
    public ReadOnlySpan<Run> Runs => CollectionsMarshal.AsSpan(runs);

    /// <summary>Those that hide what is behind them, the sky too.</summary>
    public ReadOnlySpan<Run> Solid => Runs[..solidRuns];

    /// <summary>Those from the first on that one sees through.</summary>
    public ReadOnlySpan<Run> Clear => Runs[solidRuns..];

    /// <summary>Starts over, with a matrix from world to clip space whose depths go from 0 to 1.</summary>
    public void Begin(in Matrix4x4 toClip, Vector3 eye, Quaternion rotation, bool isForShadows = false)
    {
        (this.eye, Rotation, IsForShadows, Count) = (eye, rotation, isForShadows, 0);
        forward = Vector3.Transform(Vector3.UnitZ, rotation);
        numbers.Clear();
        batches.Clear();
        runs.Clear();

        var m = Matrix4x4.Transpose(toClip);
        var (x, y, z, w) = (m.GetRow(0), m.GetRow(1), m.GetRow(2), m.GetRow(3));
        (planes[0], planes[1], planes[2], planes[3], planes[4], planes[5]) = (w + x, w - x, w + y, w - y, z, w - z);
        foreach (ref var plane in planes.AsSpan()) plane /= plane.AsVector3().Length();
    }

    public bool Sees(Vector3 center, float radius)
    {
        foreach (ref readonly var plane in planes.AsSpan())
            if (Vector3.Dot(plane.AsVector3(), center) + plane.W < -radius) return false;
        return true;
    }

    /// <summary>Adds a surface. The texture takes the place of the material's own.</summary>
    public void Add(Mesh mesh, int slot, Material material, in Instance instance, Texture? texture = null)
    {
        var blending = material.Blending;
        if (IsForShadows && !blending.IsOpaque) return;
        var batch = IsForShadows
            ? new Batch(mesh, slot, Shader.Diffuse, Blending.Opaque, null, null)
            : new Batch(mesh, slot, material.Shader, blending, texture ?? material.MainTexture, material.NoiseTexture);
        ref var number = ref CollectionsMarshal.GetValueRefOrAddDefault(numbers, batch, out var known);
        if (!known)
        {
            number = batches.Count;
            batches.Add(batch);
        }

        if (Count == keys.Length) Grow();
        var depth = Vector3.Dot(new Vector3(instance.X.W, instance.Y.W, instance.Z.W) - eye, forward);
        var distance = (long)(Math.Clamp(depth, 0, 4000) * 1e5f); // 29 bits
        var rank = blending.IsOpaque ? distance : (Distance - distance) << 16 | (long)number;
        if (blending.IsOpaque && mesh.Sphere.Radius > Ground) rank |= 1L << 47;
        keys[Count] = (long)material.Queue << 48 | rank;
        order[Count] = Count;
        batchOf[Count] = number;
        instances[Count++] = instance;
    }

    void Grow()
    {
        Array.Resize(ref keys, Count * 2);
        Array.Resize(ref order, Count * 2);
        Array.Resize(ref batchOf, Count * 2);
        Array.Resize(ref instances, Count * 2);
    }

    /// <summary>Puts solid batches in order by how far away their instances are on average: what is hidden costs less then.</summary>
    void SortBatches()
    {
        if (meanDistances.Length < batches.Count)
            (meanDistances, nearest, places) = (new long[batches.Count * 2], new int[batches.Count * 2], new int[batches.Count * 2]);
        Array.Clear(meanDistances);
        Array.Clear(places);
        for (var i = 0; i < Count; i++)
        {
            meanDistances[batchOf[i]] += keys[i] & Distance;
            places[batchOf[i]]++;
        }
        for (var i = 0; i < batches.Count; i++) (meanDistances[i], nearest[i]) = (meanDistances[i] / places[i], i);
        Array.Sort(meanDistances, nearest, 0, batches.Count);
        for (var i = 0; i < batches.Count; i++) places[nearest[i]] = i;
        for (var i = 0; i < Count; i++)
            if (batches[batchOf[i]].Blending.IsOpaque) keys[i] |= (long)places[batchOf[i]] << 29;
    }

    /// <summary>Writes the instances in their order of drawing, and finds the runs that share a batch.</summary>
    public void Sort(Span<Instance> ordered)
    {
        SortBatches();
        Array.Sort(keys, order, 0, Count);
        var first = 0;
        for (var i = 0; i < Count; i++)
        {
            ordered[i] = instances[order[i]];
            var batch = batchOf[order[i]];
            if (i + 1 < Count && batch == batchOf[order[i + 1]]) continue;
            runs.Add(new(batches[batch], first, i + 1 - first));
            first = i + 1;
        }
        solidRuns = runs.FindIndex(static run => !run.Batch.Blending.IsOpaque);
        if (solidRuns < 0) solidRuns = runs.Count;
    }
}
