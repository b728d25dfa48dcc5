namespace Engine.Graphics;

/// <summary>What a camera does to the picture before it draws.</summary>
public enum ClearMode { Skybox, SolidColor, Depth, Nothing }

/// <summary>Sees the scene along its forward axis. Virtual cameras move it, where there are any.</summary>
public sealed class Camera : Scenelet
{
    /// <summary>From top to bottom, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public float NearClip { get; set; } = 0.3f;
    public float FarClip { get; set; } = 1000;

    /// <summary>Half the height of what a camera without perspective sees; 0 for perspective.</summary>
    public float FlatSize { get; set; }

    public ClearMode Clear { get; set; }
    public Color Background { get; set; } = "#2C2A4A";

    /// <summary>Cameras with a higher order draw over those with a lower one.</summary>
    public int Order { get; set; }

    /// <summary>Seconds that the way from one virtual camera to the next takes.</summary>
    public float BlendSeconds { get; set; } = 0.5f;

    /// <summary>The first active camera of the running world.</summary>
    public static Camera? Main => Stage.Of(World.Current).MainCamera;

    protected override void OnEnabled() => Stage.Of(this).Add(this);
    protected override void OnDisabled() => Stage.Of(this).Remove(this);

    /// <summary>The size of its picture.</summary>
    public Vector2 Pixels => Self.GetAbove<Studio>()?.Size ?? World.Slot<Screen>().Size;

    /// <summary>From world to camera space: x to the right, y up, z into the picture.</summary>
    public Matrix4x4 View
    {
        get
        {
            var turn = Quaternion.Inverse(Self.Rotation);
            var view = Matrix4x4.CreateFromQuaternion(turn);
            view.Translation = Vector3.Transform(-Self.Position, turn);
            return view;
        }
    }

    /// <summary>From camera to clip space, with depths from 0 to 1.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            var aspect = Pixels.X / Math.Max(Pixels.Y, 1);
            return FlatSize > 0
                ? Matrix4x4.CreateOrthographicLeftHanded(2 * FlatSize * aspect, 2 * FlatSize, NearClip, FarClip)
                : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(
                    FieldOfView * MathF.PI / 180, aspect, NearClip, FarClip);
        }
    }

    /// <summary>
    /// Where a point appears: pixels, y up. z is its distance into the picture, negative behind the camera.
    /// </summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var seen = Vector3.Transform(point, View);
        var clip = Vector4.Transform(seen, Projection);
        var w = MathF.Abs(clip.W) < 1e-6f ? 1e-6f : clip.W;
        return new((clip.X / w + 1) / 2 * Pixels.X, (clip.Y / w + 1) / 2 * Pixels.Y, seen.Z);
    }

    /// <summary>The ray that goes through a pixel, y up.</summary>
    public Ray ScreenToRay(Vector2 pixel)
    {
        var projection = Projection;
        var x = (pixel.X / Pixels.X * 2 - 1) / projection.M11;
        var y = (pixel.Y / Pixels.Y * 2 - 1) / projection.M22;
        return FlatSize > 0
            ? new(Self.ToWorld(new(x, y, 0)), Self.Forward)
            : new(Self.Position, Vector3.Transform(Vector3.Normalize(new(x, y, 1)), Self.Rotation));
    }
}
