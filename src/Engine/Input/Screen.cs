namespace Engine;

/// <summary>The surface that the game is drawn on: a window, or the phone that it stands for.</summary>
public sealed class Screen
{
    public static Screen Current => World.Current.Slot<Screen>();

    public Vector2 Size { get; set; } = new(1080, 1920);
    public float Dpi { get; set; } = 420;

    /// <summary>The part that no notch or rounded corner covers, in pixels, y up.</summary>
    public Rect SafeArea { get; set; } = new(0, 0, 1080, 1920);
}
