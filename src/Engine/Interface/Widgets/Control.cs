namespace Engine.Interface;

public enum ControlState { Ready, Pressed, Off }

/// <summary>Something that the player uses with a finger.</summary>
public abstract class Control : BoxPart, IPressHandler
{
    int fingers;

    public bool Interactable { get; set; } = true;

    /// <summary>Whether it reacts: it is on, and all groups around it are too.</summary>
    public virtual bool IsUsable => IsActive && Interactable && Box.IsInteractable;

    /// <summary>What shows the control, for those that light it up, shake it or replace its picture.</summary>
    public Graphic? Target
    {
        get => field.OrNone() ?? Box.graphic;
        set;
    }

    public ControlState State => !IsUsable ? ControlState.Off : fingers > 0 ? ControlState.Pressed : ControlState.Ready;

    public virtual void OnPress(Pointer pointer) => fingers++;
    public virtual void OnRelease(Pointer pointer) => fingers = Math.Max(0, fingers - 1);

    protected override void OnDisabled() => fingers = 0;
}

public class Button : Control, IClickHandler
{
    public Signal Clicked { get; } = new();

    public virtual void OnClick(Pointer pointer)
    {
        if (IsUsable) Clicked.Raise();
    }
}
