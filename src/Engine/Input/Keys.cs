namespace Engine;

/// <summary>
/// The keys that edit text, steer a list or serve makers. What they type arrives as <see cref="Input.Typed"/>.
/// </summary>
public enum KeyCode
{
    Left, Right, Up, Down, Home, End, PageUp, PageDown, Backspace, Delete, Enter, Tab, Escape, Space,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

[Flags]
public enum Modifiers
{
    None = 0, Shift = 1, Alt = 2,
    /// <summary>Control, or the command key where that is the custom.</summary>
    Command = 4,
}

/// <summary>A key that went down in this frame, or repeats because it is held.</summary>
public readonly record struct KeyPress(KeyCode Key, Modifiers Modifiers = Modifiers.None);

/// <summary>The text that was last copied. A window shares that of the whole desktop.</summary>
public sealed class Clipboard
{
    string text = "";

    public static Clipboard Current => World.Current.Slot<Clipboard>();

    public Func<string>? Read { get; set; }
    public Action<string>? Write { get; set; }

    public string Text
    {
        get => Read?.Invoke() ?? text;
        set
        {
            text = value;
            Write?.Invoke(value);
        }
    }
}
