/*
 * Virtual cameras add and remove themselves here; Direct picks one, asks it for its pose and
 * writes that to the main camera. When the pick changes, it eases over from the last pose shown
 * within the main camera's BlendSeconds, or cuts. Running pushes are summed and shift the position
 * alone.
 */
namespace Engine.Graphics;

/// <summary>Takes the main camera to the live virtual camera, after everything else of a frame has moved.</summary>
public sealed class CameraDirector(World world)
{
    readonly List<VirtualCamera> cameras = [];
    readonly List<Impulse> impulses = [];
    CameraPose from, shown;
    float blend = 1;

    public VirtualCamera? Live { get; private set; }

    internal void Add(VirtualCamera camera) => cameras.Add(camera);
    internal void Remove(VirtualCamera camera) => cameras.Remove(camera);

    /// <summary>A push that all see: it starts in a direction, swings back and fades.</summary>
    internal void Push(Vector3 force, float seconds) => impulses.Add(new(force, world.Time.Now, seconds));

    readonly record struct Impulse(Vector3 Force, double Start, float Seconds)
    {
        public Vector3 At(double now)
        {
            // Two and a half swings under a squared fade: at age 0.2 the result is -0.64 of the
            // force.
            var age = (float)(now - Start) / Seconds;
            return age >= 1 ? default : Force * (1 - age) * (1 - age) * MathF.Cos(age * MathF.Tau * 2.5f);
        }
    }

    internal void Direct(Camera? main)
    {
        VirtualCamera? best = null;
        // Among equal priorities the one added last wins.
        foreach (var camera in cameras)
            if (best is null || camera.Priority >= best.Priority) best = camera;
        if (best is null || main is null)
        {
            Live = best;
            return;
        }
        // A blend starts at the pose last shown, even halfway through another blend.
        if (!ReferenceEquals(best, Live))
        {
            // From one scene to the next it is a cut.
            (from, blend) = (shown, Live.Exists() && !Live.IsCut && !best.IsCut ? 0 : 1);
            Live = best;
        }

        var seconds = world.Time.Delta;
        var pose = best.Place(seconds);
        if (blend < 1)
        {
            blend = main.BlendSeconds > 0 ? Math.Min(1, blend + seconds / main.BlendSeconds) : 1;
            // Eases in and out: a blend of 0.25 gives a share of about 0.16.
            pose = CameraPose.Lerp(from, pose, blend * blend * (3 - 2 * blend));
        }
        // Kept without the pushes, so that no later blend starts from a shaken place.
        shown = pose;

        var push = Vector3.Zero;
        // Backwards, because RemoveAt moves the later entries down.
        for (var i = impulses.Count - 1; i >= 0; i--)
        {
            push += impulses[i].At(world.Time.Now);
            if (world.Time.Now >= impulses[i].Start + impulses[i].Seconds) impulses.RemoveAt(i);
        }
        main.Self.Position = pose.Position + push;
        main.Self.Rotation = pose.Rotation;
        (main.FieldOfView, main.NearClip, main.FarClip) = (pose.FieldOfView, pose.NearClip, pose.FarClip);
    }
}
