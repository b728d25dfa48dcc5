namespace Engine.Interface;

/// <summary>
/// The walks through an element and all below it: forwards to draw, backwards to find what a finger meets. Both carry
/// the way to pixels along, so a flattened or hidden element is skipped and never has to be turned back by its parent.
/// </summary>
public sealed partial class Box
{
    internal void Draw(DrawList list, in Matrix3x2 toPixels, float alpha)
    {
        if (group is { Enabled: true, Colored: < 1 } && list.Grey == 0) DrawPartlyGrey(list, toPixels, alpha);
        else DrawAll(list, toPixels, alpha);
    }

    void DrawPartlyGrey(DrawList list, in Matrix3x2 toPixels, float alpha)
    {
        var all = CurrentArea.Grow(200); // with shadows, and what hangs over the edge
        var height = group!.Colored > 0 ? 200 + CurrentArea.Height * group.Colored : 0;
        if (height > 0)
        {
            list.Transform = toPixels;
            list.PushClip(all with { Height = height });
            DrawAll(list, toPixels, alpha);
            list.PopClip();
        }
        list.Transform = toPixels;
        list.PushClip(all with { Y = all.Y + height, Height = all.Height - height });
        list.Grey = 1;
        DrawAll(list, toPixels, alpha);
        list.Grey = 0;
        list.PopClip();
    }

    void DrawAll(DrawList list, in Matrix3x2 toPixels, float alpha)
    {
        if (group is { Enabled: true }) alpha = group.Alpha * (group.IgnoresParents ? 1 : alpha);
        if (alpha > 0 && graphic is { Enabled: true, Color.A: > 0 })
        {
            list.Transform = toPixels;
            list.Alpha = alpha * graphic.Color.A;
            graphic.Draw(list, CurrentArea);
        }
        var clips = mask is { Enabled: true };
        if (clips) mask!.Push(list, toPixels);
        foreach (var child in Self.Children)
            if (child is { Active: true, Placement: Box { canvas: null } box })
                box.Draw(list, box.ToParent * toPixels, alpha);
        if (clips) list.PopClip();
    }

    /// <summary>The last drawn graphic at a point that catches input.</summary>
    internal Graphic? Hit(Vector2 point, in Matrix3x2 toPixels, bool open)
    {
        if (group is { Enabled: true }) open = group.BlocksInput && (open || group.IgnoresParents);
        if (!Matrix3x2.Invert(toPixels, out var toLocal)) return null;
        var local = Vector2.Transform(point, toLocal);
        if (mask is not { Enabled: true } || mask.Shows(point, toPixels))
        {
            var children = Self.Children;
            for (var i = children.Count - 1; i >= 0; i--)
                if (children[i] is { Active: true, Placement: Box { canvas: null } box }
                    && box.Hit(point, box.ToParent * toPixels, open) is { } found) return found;
        }
        var catches = open && graphic is { Enabled: true, CatchesInput: true } && graphic.Covers(local, CurrentArea);
        return catches ? graphic : null;
    }

    /// <summary>From the element's coordinates to pixels, whose y points down.</summary>
    internal Matrix3x2 ToPixels =>
        Parent is { } parent ? ToParent * parent.ToPixels : canvas?.ToPixels ?? Matrix3x2.Identity;

    /// <summary>From a point of the screen, in pixels with y up, to the element's coordinates.</summary>
    public Vector2 FromScreen(Vector2 point)
    {
        Matrix3x2.Invert(ToPixels, out var toLocal);
        return Vector2.Transform(point with { Y = World.Slot<Screen>().Size.Y - point.Y }, toLocal);
    }

    /// <summary>The opacity of all groups around the element.</summary>
    internal float AlphaAround
    {
        get
        {
            var alpha = 1f;
            for (var box = Parent; box is not null; box = box.Parent)
            {
                if (box.group is not { Enabled: true } group) continue;
                alpha *= group.Alpha;
                if (group.IgnoresParents) break;
            }
            return alpha;
        }
    }

    /// <summary>Whether the groups around the element let fingers meet it.</summary>
    internal bool IsOpenAround => Parent is not { } parent || parent.GroupsAgree(static group => group.BlocksInput);

    /// <summary>Whether the groups on and around the element let its controls be used.</summary>
    internal bool IsInteractable => GroupsAgree(static group => group.Interactable);

    bool GroupsAgree(Func<CanvasGroup, bool> agrees)
    {
        for (var box = this; box is not null; box = box.Parent)
        {
            if (box.group is not { Enabled: true } group) continue;
            if (!agrees(group)) return false;
            if (group.IgnoresParents) break;
        }
        return true;
    }

    Matrix3x2 ToParent
    {
        get
        {
            var place = Origin + anchoredPosition;
            var scale = Self.LocalScale;
            var rotation = Self.LocalRotation;
            if (rotation.IsIdentity) return new(scale.X, 0, 0, scale.Y, place.X, place.Y);
            var turned = Matrix4x4.CreateFromQuaternion(rotation);
            var (right, up) = (new Vector2(turned.M11, turned.M12) * scale.X, new Vector2(turned.M21, turned.M22) * scale.Y);
            return new(right.X, right.Y, up.X, up.Y, place.X, place.Y);
        }
    }
}
