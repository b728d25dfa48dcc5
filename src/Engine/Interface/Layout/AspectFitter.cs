/*
 * Works out a box's size from a fixed ratio of width to height. It registers itself with its box,
 * and reports a changed size whenever ratio, mode or enabled state changes.
 */
namespace Engine.Interface;

public enum AspectMode { WidthFollowsHeight, HeightFollowsWidth, InsideParent, AroundParent }

/// <summary>Keeps the width of its box at a fixed multiple of the height.</summary>
public sealed class AspectFitter : BoxPart
{
    public float Ratio
    {
        get;
        set
        {
            field = value;
            if (IsPlaced) Box.SizeChanged();
        }
    } = 1;

    public AspectMode Mode
    {
        get;
        set
        {
            field = value;
            if (IsPlaced) Box.SizeChanged();
        }
    }

    internal override void AttachTo(SceneObject owner)
    {
        base.AttachTo(owner);
        Box.aspect = this;
    }

    /// <summary>
    /// The first two modes ignore the parent. For a ratio of 2 in a parent of 100 by 100,
    /// InsideParent gives 100 by 50 and AroundParent 200 by 100.
    /// </summary>
    internal Vector2 Fit(Vector2 size, Vector2 parent) => Mode switch
    {
        AspectMode.WidthFollowsHeight => size with { X = size.Y * Ratio },
        AspectMode.HeightFollowsWidth => size with { Y = size.X / Ratio },
        _ => parent.X < parent.Y * Ratio == (Mode == AspectMode.InsideParent)
            ? new(parent.X, parent.X / Ratio)
            : new(parent.Y * Ratio, parent.Y),
    };

    protected override void OnEnabled() => Box.SizeChanged();
    protected override void OnDisabled() => Box.SizeChanged();
}
