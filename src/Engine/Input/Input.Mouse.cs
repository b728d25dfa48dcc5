namespace Engine;

public enum MouseButton { Primary, Secondary }

/// <summary>What a mouse tells besides being a finger: ways without a button held, and a second button.</summary>
public sealed partial class Input
{
    readonly List<KeyCode> released = [];
    readonly (bool Held, bool Down, bool Up)[] buttons = new (bool, bool, bool)[2];

    /// <summary>How far the mouse went in this frame, whether or not a button is held. Pixels, y up.</summary>
    public Vector2 MouseMotion { get; set; }

    /// <summary>
    /// Hides the pointer and holds it inside the window, for games that one looks around in. While it is so, the mouse
    /// is no finger: a hidden pointer presses nothing.
    /// </summary>
    public bool IsPointerLocked { get; set; }

    /// <summary>Keys that went up in this frame.</summary>
    public IReadOnlyList<KeyCode> ReleasedKeys => released;

    public bool IsHeld(MouseButton button) => buttons[(int)button].Held;
    public bool WentDown(MouseButton button) => buttons[(int)button].Down;
    public bool WentUp(MouseButton button) => buttons[(int)button].Up;

    public void Press(MouseButton button) => buttons[(int)button] = (true, true, buttons[(int)button].Up);

    public void Release(MouseButton button)
    {
        if (buttons[(int)button].Held) buttons[(int)button] = (false, buttons[(int)button].Down, true);
    }

    /// <summary>Whoever is called away lets go of all he holds, but clicks on nothing.</summary>
    public void LetGo()
    {
        Cancel();
        for (var i = 0; i < buttons.Length; i++) Release((MouseButton)i);
        released.AddRange(held);
        held.Clear();
    }

    void EndMouseFrame()
    {
        released.Clear();
        MouseMotion = default;
        for (var i = 0; i < buttons.Length; i++) buttons[i] = (buttons[i].Held, false, false);
    }
}
