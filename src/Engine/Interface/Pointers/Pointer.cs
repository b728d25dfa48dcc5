namespace Engine.Interface;

/// <summary>A finger, or the mouse with its button held, from its press to its release.</summary>
public sealed class Pointer(int id)
{
    public int Id => id;

    /// <summary>In pixels of the screen, y up.</summary>
    public Vector2 Position { get; internal set; }
    public Vector2 Delta { get; internal set; }
    public Vector2 PressPosition { get; internal set; }

    /// <summary>The object that was pressed and hears of the release.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object that is dragged, or will be once the finger has moved far enough.</summary>
    public SceneObject? Dragged { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>Where the drag took over from the press. All the way from there counts, however few the frames.</summary>
    public Vector2 DragStart { get; internal set; }

    /// <summary>The object that a release on it will click; none once a drag has taken over.</summary>
    public SceneObject? Clicked { get; internal set; }

    /// <summary>How far the drag has come in an element's own coordinates.</summary>
    public Vector2 DragWay(Box box) => box.FromScreen(Position) - box.FromScreen(DragStart);

    /// <summary>Where the finger is in an element's own coordinates.</summary>
    public Vector2 In(Box box) => box.FromScreen(Position);
}

/// <summary>Hears of fingers on its object, or on what is below it and does not listen itself.</summary>
public interface IPressHandler
{
    void OnPress(Pointer pointer);
    void OnRelease(Pointer pointer) { }
}

/// <summary>Hears of a finger that was pressed and released on its object without dragging anything.</summary>
public interface IClickHandler
{
    void OnClick(Pointer pointer);
}

/// <summary>Hears of a finger that moves over the screen after it was pressed on its object or below.</summary>
public interface IDragHandler
{
    /// <summary>A finger came down that may begin to drag.</summary>
    void OnGrab(Pointer pointer) { }

    /// <summary>Whether a drag that begins in this direction is meant; otherwise it goes to those around.</summary>
    bool Wants(Vector2 direction) => true;

    void OnBeginDrag(Pointer pointer) { }
    void OnDrag(Pointer pointer) { }
    void OnEndDrag(Pointer pointer) { }
}

/// <summary>Hears of the mouse wheel over its object or below it.</summary>
public interface IWheelHandler
{
    void OnWheel(Pointer pointer, float notches);
}
