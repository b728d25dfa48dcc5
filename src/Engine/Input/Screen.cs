namespace Engine;

public enum DeviceOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, FaceUp, FaceDown }

/// <summary>
/// The surface that the game is drawn on. A window stands for a phone or a tablet: it may have any number of pixels,
/// the device keeps its size in the hand.
/// </summary>
public sealed class Screen
{
    public static Screen Current => World.Current.Slot<Screen>();

    /// <summary>In pixels.</summary>
    public Vector2 Size { get; set; } = new(1080, 1920);

    /// <summary>Pixels of the window for each of the device that it stands for.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>The diagonal of the device.</summary>
    public float Inches { get; set; } = 5.25f;

    public float Dpi
    {
        get => Size.Length() / Inches;
        set => Inches = Size.Length() / value;
    }

    /// <summary>The part that no notch covers, in pixels, y up: the whole screen unless it is set.</summary>
    public Rect SafeArea
    {
        get => safeArea ?? new(0, 0, Size.X, Size.Y);
        set => safeArea = value;
    }

    Rect? safeArea;

    public DeviceOrientation Orientation { get; set; } = DeviceOrientation.Portrait;

    /// <summary>Frames a second that a window should reach and not exceed.</summary>
    public int TargetFrameRate { get; set; } = 60;

    /// <summary>The player's keys and taps come here, not to another window.</summary>
    public bool HasFocus { get; set; } = true;

    volatile bool isCalled;

    /// <summary>Brings the window before the others, from any thread.</summary>
    public void CallForth() => isCalled = true;

    /// <summary>Whether somebody has called since the last time.</summary>
    public bool TakeCall()
    {
        var was = isCalled;
        isCalled = false;
        return was;
    }

    /// <summary>Keeps the system from dimming the screen while nobody touches it.</summary>
    public bool NeverSleeps { get; set; }
}
