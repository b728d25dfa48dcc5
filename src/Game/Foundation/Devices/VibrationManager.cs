namespace Vibration;

public enum VibrationType { Warning, Failure, Success, Light, Medium, Heavy, Default, Vibrate, Selection }

/// <summary>What buttons let the hand feel.</summary>
public static class VibrationManager
{
    public static void SetHaptic(bool isOn) => Haptics.Current.IsOn = isOn;

    public static void TriggerHaptic(VibrationType type)
    {
        if (!Enum.IsDefined(type)) throw new ArgumentOutOfRangeException(nameof(type));
        Haptics.Current.Play((Haptic)type);
    }
}
