namespace Engine;

public enum Haptic { Warning, Failure, Success, Light, Medium, Heavy, Default, Vibrate, Selection }

/// <summary>
/// What the device lets the hand feel. A desktop has nothing to shake, so it shows in the log; a gamepad may listen.
/// </summary>
public sealed class Haptics
{
    public static Haptics Current => World.Current.Slot<Haptics>();

    public bool IsOn { get; set; } = true;

    public event Action<Haptic>? Played;

    public void Play(Haptic kind)
    {
        if (!IsOn) return;
        Log.Info($"Haptic: {kind}");
        Played?.Invoke(kind);
    }
}
