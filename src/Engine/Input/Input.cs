namespace Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger, or the mouse with its button held, in this frame. Pixels, y up.</summary>
public readonly record struct Touch(int Id, TouchPhase Phase, Vector2 Position, Vector2 Delta);

/// <summary>
/// What the player does in this frame. A window writes it before each frame; a test writes it by hand. Fingers come and
/// go by <see cref="Press"/>, <see cref="Move"/> and <see cref="Release"/>. A finger shows one phase a frame: what it
/// does besides, such as a tap that was shorter than a frame, follows in the next ones.
/// </summary>
public sealed partial class Input
{
    readonly List<Touch> touches = [];
    readonly List<KeyPress> keys = [];
    readonly HashSet<KeyCode> held = [];
    readonly List<(int Id, TouchPhase Phase, Vector2? Position)> later = [];

    public static Input Current => World.Current.Slot<Input>();

    public IReadOnlyList<Touch> Touches => touches;

    /// <summary>A finger has just left the screen.</summary>
    public bool IsTapped
    {
        get
        {
            foreach (var touch in touches)
                if (touch.Phase == TouchPhase.Ended) return true;
            return false;
        }
    }

    /// <summary>Where the mouse is, or the first finger was last.</summary>
    public Vector2 Pointer { get; set; }

    /// <summary>Notches of the mouse wheel turned in this frame.</summary>
    public float Wheel { get; set; }

    /// <summary>Characters typed in this frame.</summary>
    public string Typed { get; set; } = "";

    /// <summary>Keys that went down in this frame, in their order.</summary>
    public IReadOnlyList<KeyPress> Keys => keys;

    public bool IsHeld(KeyCode key) => held.Contains(key);

    public void Press(Vector2 at, int id = 0) => Happen(id, TouchPhase.Began, at);
    public void Move(Vector2 to, int id = 0) => Happen(id, TouchPhase.Moved, to);
    public void Release(int id = 0) => Happen(id, TouchPhase.Ended, null);
    public void Cancel(int id = 0) => Happen(id, TouchPhase.Cancelled, null);

    public void Press(KeyCode key, Modifiers modifiers = Modifiers.None)
    {
        held.Add(key);
        keys.Add(new(key, modifiers));
    }

    public void Release(KeyCode key)
    {
        if (held.Remove(key)) released.Add(key);
    }

    void Happen(int id, TouchPhase phase, Vector2? position)
    {
        if (later.Exists(e => e.Id == id) || !Apply(id, phase, position)) later.Add((id, phase, position));
    }

    /// <summary>Shows an event in this frame; false if the finger has already begun or ended in it.</summary>
    bool Apply(int id, TouchPhase phase, Vector2? position)
    {
        var index = touches.FindIndex(t => t.Id == id);
        if (index < 0)
        {
            if (phase != TouchPhase.Began) return true; // a finger that never came
            touches.Add(new(id, phase, Pointer = position!.Value, default));
            return true;
        }
        var old = touches[index];
        if (old.Phase is not (TouchPhase.Moved or TouchPhase.Stationary)) return false;
        if (phase == TouchPhase.Began) return true; // it is down already
        var to = Pointer = position ?? old.Position;
        touches[index] = new(id, phase, to, old.Delta + to - old.Position);
        return true;
    }

    /// <summary>After a frame: fingers that left are forgotten, the others rest until they are moved again.</summary>
    public void EndFrame()
    {
        for (var i = touches.Count - 1; i >= 0; i--)
        {
            if (touches[i].Phase is TouchPhase.Ended or TouchPhase.Cancelled) touches.RemoveAt(i);
            else touches[i] = touches[i] with { Phase = TouchPhase.Stationary, Delta = default };
        }
        for (var i = 0; i < later.Count; i++)
        {
            var (id, phase, position) = later[i];
            if (later.FindIndex(e => e.Id == id) == i && Apply(id, phase, position)) later.RemoveAt(i--);
        }
        keys.Clear();
        EndMouseFrame();
        Wheel = 0;
        Typed = "";
    }
}
