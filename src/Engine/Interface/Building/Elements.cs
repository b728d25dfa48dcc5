namespace Engine.Interface;

/// <summary>
/// Elements that hold others. What they list reads from top to bottom like the picture: a component joins the element,
/// anything that stands by itself becomes a child, and null is left out.
/// </summary>
public static class Elements
{
    const float DefaultSpacing = 24;

    /// <summary>A sheet of its own, as large as the screen.</summary>
    public static SceneObject Sheet(string name, int order, params ReadOnlySpan<IScenePart?> parts) =>
        new SceneObject(name) { new Canvas { Order = order } }.With(parts);

    /// <summary>Elements that keep their own places in a box as large as the parent.</summary>
    public static SceneObject Layer(string name, params ReadOnlySpan<IScenePart?> parts) =>
        new SceneObject(name).Stretch().With(parts);

    public static SceneObject Row(params ReadOnlySpan<IScenePart?> parts) => Row(DefaultSpacing, parts);

    public static SceneObject Row(float spacing, params ReadOnlySpan<IScenePart?> parts) =>
        new SceneObject("Row") { new LineLayout { Spacing = spacing } }.Fitted().With(parts);

    public static SceneObject Column(params ReadOnlySpan<IScenePart?> parts) => Column(DefaultSpacing, parts);

    public static SceneObject Column(float spacing, params ReadOnlySpan<IScenePart?> parts) =>
        new SceneObject("Column") { new LineLayout { Spacing = spacing, IsVertical = true } }.Fitted().With(parts);

    public static SceneObject Grid(
        int columns, Vector2 cell, Vector2 spacing, params ReadOnlySpan<IScenePart?> parts) =>
        new SceneObject("Grid") { new GridLayout { Columns = columns, CellSize = cell, Spacing = spacing } }
            .Fitted().With(parts);

    /// <summary>A window onto content that is higher than itself, or wider if it scrolls sideways.</summary>
    public static ScrollView Scroll(SceneObject content, bool sideways = false)
    {
        var inner = content.Stretch().Box();
        inner.Fits = sideways ? Fit.Width : Fit.Height;
        inner.Pivot = new(0, 1);
        if (sideways) inner.AnchorMax = new(0, 1);
        else inner.AnchorMin = new(0, 1);
        inner.OffsetMin = inner.OffsetMax = default;
        var view = new ScrollView { Content = inner, IsHorizontal = sideways, IsVertical = !sideways };
        _ = new SceneObject("Scroll") { new Mask(), new TouchArea(), view, content };
        return view.Stretch();
    }
}
