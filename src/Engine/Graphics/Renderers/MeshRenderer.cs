/*
 * Draws each slot of a mesh with its material, at the pose of its object. Show keeps the placement
 * and the bounding sphere between calls, and has Place work them out again only when the pose, the
 * mesh or the mesh's version has changed.
 */
namespace Engine.Graphics;

/// <summary>Shows a mesh where its object is.</summary>
public class MeshRenderer : Renderer
{
    Instance instance;
    Vector3 center;
    float radius;
    int pose = -1, version;
    Mesh? placed;

    public Mesh? Mesh { get; set; }

    /// <summary>Always turned towards the camera, as halos are.</summary>
    public bool FacesCamera { get; set; }

    public override void Show(View view)
    {
        if (Mesh.OrNone() is not { } mesh || (view.IsForShadows && !CastsShadow)) return;
        if (pose != Self.PoseVersion || !ReferenceEquals(mesh, placed) || version != mesh.Version) Place(mesh);
        if (!view.Sees(center, radius)) return;
        // Done for each view that sees it, since each has its own rotation and the instance is
        // kept between them.
        if (FacesCamera) Face(view);
        for (var slot = 0; slot < mesh.Slots.Count; slot++)
        {
            if (MaterialFor(slot) is not { } material) continue;
            instance.Surface = material.Surface;
            view.Add(mesh, slot, material, instance);
        }
    }

    void Place(Mesh mesh)
    {
        var matrix = Self.Matrix; // reading it lets the pose count its next change
        (pose, placed, version) = (Self.PoseVersion, mesh, mesh.Version);
        instance.Place(matrix);
        center = Vector3.Transform(mesh.Sphere.Center, matrix);
        // The rows' lengths are the scales of the axes. The largest keeps the sphere around the
        // mesh: scales of 1, 2 and 3 make a radius of 0.5 into 1.5.
        var scale = MathF.Max(Length(matrix.M11, matrix.M12, matrix.M13),
            MathF.Max(Length(matrix.M21, matrix.M22, matrix.M23), Length(matrix.M31, matrix.M32, matrix.M33)));
        radius = mesh.Sphere.Radius * scale;
    }

    static float Length(float x, float y, float z) => MathF.Sqrt(x * x + y * y + z * z);

    void Face(View view)
    {
        var matrix = Matrix4x4.CreateScale(Self.LossyScale) * Matrix4x4.CreateFromQuaternion(view.Rotation);
        matrix.Translation = Self.Position;
        instance.Place(matrix);
    }
}
