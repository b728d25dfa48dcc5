namespace Engine.Interface;

/// <summary>Says where an element is, in the words of a design: <c>Label("Score").At(260, 1196, 560, 172)</c>.</summary>
public static class Placing
{
    /// <summary>The object's box; one is made if there is none.</summary>
    public static Box Box(this SceneObject element) => element.Placement as Box ?? element.Add(new Box());

    /// <summary>Distances from the parent's upper left corner, y counted down, as design sheets give them.</summary>
    public static T At<T>(this T element, float x, float y, float width, float height) where T : IScenePart =>
        element.Pin(new(0, 1), x, -y, width, height);

    /// <summary>In the middle of the parent.</summary>
    public static T Sized<T>(this T element, float width, float height) where T : IScenePart =>
        element.Pin(new(0.5f), 0, 0, width, height);

    /// <summary>
    /// Holds on to a point of the parent, such as (1, 1) for its upper right corner: the same point of the element is
    /// put there, moved by x and y.
    /// </summary>
    public static T Pin<T>(this T element, Vector2 point, float x, float y, float width, float height)
        where T : IScenePart
    {
        var box = element.Carrier.Box();
        box.Fits = Fit.None;
        box.AnchorMin = box.AnchorMax = point;
        box.Size = new(width, height);
        box.AnchoredPosition = new Vector2(x, y) + (box.Pivot - point) * box.Size;
        return element;
    }

    /// <summary>The same for an element that sizes itself: it grows away from the point.</summary>
    public static T Pin<T>(this T element, Vector2 point, float x = 0, float y = 0) where T : IScenePart
    {
        var box = element.Carrier.Box();
        box.Pivot = box.AnchorMin = box.AnchorMax = point;
        box.AnchoredPosition = new(x, y);
        return element;
    }

    /// <summary>Fills the parent up to some margins.</summary>
    public static T Stretch<T>(this T element, Margins margins = default) where T : IScenePart
    {
        var box = element.Carrier.Box();
        box.Fits = Fit.None;
        (box.AnchorMin, box.AnchorMax) = (default, Vector2.One);
        (box.OffsetMin, box.OffsetMax) = (new(margins.Left, margins.Bottom), new(-margins.Right, -margins.Top));
        return element;
    }

    /// <summary>Takes the size of its content.</summary>
    public static T Fitted<T>(this T element, Fit fit = Fit.Both) where T : IScenePart
    {
        element.Carrier.Box().Fits = fit;
        return element;
    }

    /// <summary>Keeps arranged children away from the edges.</summary>
    public static T Padded<T>(this T element, Margins margins) where T : IScenePart
    {
        element.Carrier.Require<LayoutGroup>().Margins = margins;
        return element;
    }

    /// <summary>Takes a share of the room that is left over in its row or column.</summary>
    public static T Growing<T>(this T element, float share = 1) where T : IScenePart
    {
        element.Carrier.Box().Grow = share;
        return element;
    }

    /// <summary>Keeps its own place among arranged siblings.</summary>
    public static T Loose<T>(this T element) where T : IScenePart
    {
        element.Carrier.Box().IgnoresLayout = true;
        return element;
    }

    public static T Named<T>(this T element, string name) where T : IScenePart
    {
        element.Carrier.Name = name;
        return element;
    }

    public static T Hidden<T>(this T element) where T : IScenePart
    {
        element.Carrier.Active = false;
        return element;
    }

    /// <summary>Lists more components and children in the element.</summary>
    public static T With<T>(this T element, params ReadOnlySpan<IScenePart?> parts) where T : IScenePart
    {
        var carrier = element.Carrier;
        foreach (var part in parts) part?.JoinTo(carrier);
        return element;
    }
}
