namespace Engine.Graphics;

/// <summary>How far a held camera strays: units and degrees on each axis, and turns a second.</summary>
public sealed record NoiseProfile(Vector3 Shift, Vector3 Turn, float Frequency)
{
    public static readonly NoiseProfile Handheld = new(new(0.04f, 0.04f, 0.02f), new(0.35f, 0.4f, 0.2f), 0.35f);
    public static readonly NoiseProfile Tremble = new(new(0.1f, 0.1f, 0.05f), new(0.6f, 0.6f, 0.9f), 9);
}

/// <summary>Lets the virtual camera of its object sway, as if somebody held it.</summary>
public sealed class CameraNoise : Scenelet
{
    public NoiseProfile Profile { get; set; } = NoiseProfile.Handheld;
    public float AmplitudeGain { get; set; } = 1;
    public float FrequencyGain { get; set; } = 1;

    internal CameraPose Shake(in CameraPose pose, double now)
    {
        var time = (float)(now * Profile.Frequency * FrequencyGain % 4096);
        var shift = Profile.Shift * AmplitudeGain
            * new Vector3(Noise.At(time, 1), Noise.At(time, 2), Noise.At(time, 3));
        var turn = Profile.Turn * AmplitudeGain * new Vector3(Noise.At(time, 4), Noise.At(time, 5), Noise.At(time, 6));
        return pose with
        {
            Position = pose.Position + Vector3.Transform(shift, pose.Rotation),
            Rotation = pose.Rotation * Angles.Rotation(turn),
        };
    }
}

/// <summary>Pushes the camera: a shot, a landing, a falling tower.</summary>
public sealed class ImpulseSource : Scenelet
{
    public Vector3 Direction { get; set; } = -Vector3.UnitY;
    public float Seconds { get; set; } = 0.35f;

    public void Generate(float force = 1) => Stage.Of(this).Director.Push(Direction * force, Seconds);
}
