namespace Engine.Interface;

/// <summary>A value from 0 to 1 along a track. Not interactable, it is a progress bar.</summary>
public class Slider : Control, IDragHandler
{
    /// <summary>The part of the track up to the value. It is never shorter than high: round ends stay round.</summary>
    public Box? Fill
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    public Box? Handle
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Raised with the new value, also when code has changed it.</summary>
    public Signal<float> Changed { get; } = new();

    public float Value
    {
        get;
        set
        {
            value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (field == value) return;
            field = value;
            Show();
            Changed.Raise(value);
        }
    }

    /// <summary>Only now has the track its height, and so the fill its round end.</summary>
    protected override void OnStart() => Show();

    void Show()
    {
        if (Fill is { } fill)
        {
            fill.Self.Active = Value > 0;
            fill.AnchorMin = default;
            fill.AnchorMax = new(Value, 1);
            fill.OffsetMin = default;
            fill.OffsetMax = new((fill.Parent?.Size.Y ?? 0) * (1 - Value), 0);
        }
        if (Handle is not { } handle) return;
        handle.AnchorMin = handle.AnchorMin with { X = Value };
        handle.AnchorMax = handle.AnchorMax with { X = Value };
    }

    public override void OnPress(Pointer pointer)
    {
        base.OnPress(pointer);
        Follow(pointer);
    }

    public void OnDrag(Pointer pointer) => Follow(pointer);

    public bool Wants(Vector2 direction) => IsUsable && Math.Abs(direction.X) >= Math.Abs(direction.Y);

    void Follow(Pointer pointer)
    {
        var track = Handle?.Parent ?? Box;
        if (IsUsable && track.Area is { Width: > 0 } area) Value = (pointer.In(track).X - area.X) / area.Width;
    }
}
