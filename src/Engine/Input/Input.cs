namespace Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger, or the mouse with its button held, in this frame. Pixels, y up.</summary>
public readonly record struct Touch(int Id, TouchPhase Phase, Vector2 Position, Vector2 Delta);

/// <summary>
/// What the player does in this frame. A window writes it before each frame; a test writes it by hand. Fingers come and
/// go by <see cref="Press"/>, <see cref="Move"/> and <see cref="Release"/>.
/// </summary>
public sealed class Input
{
    readonly List<Touch> touches = [];

    public static Input Current => World.Current.Slot<Input>();

    public IReadOnlyList<Touch> Touches => touches;

    /// <summary>Where the mouse is, or the first finger was last.</summary>
    public Vector2 Pointer { get; set; }

    /// <summary>Notches of the mouse wheel turned in this frame.</summary>
    public float Wheel { get; set; }

    /// <summary>Characters typed in this frame.</summary>
    public string Typed { get; set; } = "";

    public void Press(Vector2 at, int id = 0)
    {
        Pointer = at;
        touches.RemoveAll(t => t.Id == id);
        touches.Add(new(id, TouchPhase.Began, at, default));
    }

    public void Move(Vector2 to, int id = 0) => Change(id, TouchPhase.Moved, to);

    public void Release(int id = 0) => Change(id, TouchPhase.Ended, null);

    void Change(int id, TouchPhase phase, Vector2? to)
    {
        var index = touches.FindIndex(t => t.Id == id);
        if (index < 0) return;
        var old = touches[index];
        var position = Pointer = to ?? old.Position;
        touches[index] = new(id, phase, position, position - old.Position);
    }

    /// <summary>After a frame: fingers that left are forgotten, the others rest until they are moved again.</summary>
    public void EndFrame()
    {
        for (var i = touches.Count - 1; i >= 0; i--)
        {
            if (touches[i].Phase is TouchPhase.Ended or TouchPhase.Cancelled) touches.RemoveAt(i);
            else touches[i] = touches[i] with { Phase = TouchPhase.Stationary, Delta = default };
        }
        Wheel = 0;
        Typed = "";
    }
}
