using Engine.Graphics;
using PoolSystem;

namespace Units;

/// <summary>Finds points of a mesh by chance, in the mesh's own space.</summary>
public static class SelectRandomMeshPoints
{
    static RandomSource Chance => World.Current.ShowRandom;

    public static Vector3 GetRandomPointOnSurface(Mesh m)
    {
        var corner = Chance.Range(0, m.Indices.Length / 3) * 3;
        var (a, b, c) = (At(m, corner), At(m, corner + 1), At(m, corner + 2));
        var (u, v) = (Chance.Value(), Chance.Value());
        if (u + v > 1) (u, v) = (1 - u, 1 - v); // beyond the third side: fold it back
        return a + (b - a) * u + (c - a) * v;
    }

    static Vector3 At(Mesh m, int index) => m.Vertices[m.Indices[index]].Position;

    public static Vector3 GetRandomPointInsideConvex(Mesh m) =>
        Vector3.Lerp(GetRandomPointOnSurface(m), GetRandomPointOnSurface(m), Chance.Value());

    public static Vector3 GetRandomPointInsideNonConvex(Mesh m, Vector3 pointWhichSeesAll) =>
        Vector3.Lerp(pointWhichSeesAll, GetRandomPointOnSurface(m), Chance.Value());

    public static Vector3 GetCenterPoint(Mesh m)
    {
        var sum = Vector3.Zero;
        foreach (var vertex in m.Vertices) sum += vertex.Position;
        return sum / m.Vertices.Length;
    }
}

/// <summary>Lets small effects appear all over a unit.</summary>
public sealed class MeshBoundarySpawner(MeshRenderer renderer, Template objectToSpawn)
{
    public void SpawnObjectOnSurface()
    {
        if (!renderer.Exists() || renderer.Mesh.OrNone() is not { } mesh) return;
        var point = renderer.Self.ToWorld(SelectRandomMeshPoints.GetRandomPointOnSurface(mesh));
        ObjectPooler.Instance.Spawn(objectToSpawn.Name, point, Quaternion.Identity);
    }
}
