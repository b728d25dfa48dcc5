namespace Engine.Interface;

/// <summary>Fades an element with all below it, and opens or closes it to input.</summary>
public sealed class CanvasGroup : BoxPart
{
    public float Alpha
    {
        get;
        set => field = Math.Clamp(value, 0, 1);
    } = 1;

    /// <summary>How much of the element is in colour, from its lower edge up; the rest is grey.</summary>
    public float Colored
    {
        get;
        set => field = Math.Clamp(value, 0, 1);
    } = 1;

    /// <summary>Whether buttons and other controls in it can be used.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether fingers meet it at all; otherwise they reach what lies behind.</summary>
    public bool BlocksInput { get; set; } = true;

    /// <summary>Takes no part in what the groups around it say.</summary>
    public bool IgnoresParents { get; set; }

    internal override void AttachTo(SceneObject owner)
    {
        base.AttachTo(owner);
        Box.group = this;
    }
}
