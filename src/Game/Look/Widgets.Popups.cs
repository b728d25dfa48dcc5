using Engine.Interface;
using PopupSystem;
using static Engine.Interface.Elements;

namespace Game.Look;

public static partial class Widgets
{
    /// <summary>
    /// A popup of the catalogue: a sheet of paper in the middle, with a button that closes it. What it lists is arranged
    /// in a column; a component joins the popup itself. The shadow behind it belongs to all popups.
    /// </summary>
    public static SceneObject Popup(APopupPanel panel, Vector2 size, params ReadOnlySpan<IScenePart?> parts)
    {
        var popup = Layer(panel.GetType().Name, panel);
        return popup.With(Paper(popup, size, panel.ClosePopup, parts));
    }

    /// <summary>
    /// A popup that belongs to a single scene, over a dimmed screen of its own: see <see cref="PopupMotion"/>.
    /// </summary>
    public static SceneObject Popup(string name, Vector2 size, Action? onClose, params ReadOnlySpan<IScenePart?> parts)
    {
        var popup = Layer(name, new CanvasGroup());
        var paper = Fill(popup, size, onClose, parts);
        // past the page, which is narrower than a tablet
        var dimming = new Shape(new(Palette.Dimming)).Named("Dimming").Stretch(-1500);
        return popup.With(new PopupMotion { Paper = paper, Dimming = dimming }, dimming, paper);
    }

    /// <summary>The sheet itself, for popups that answer in their own way. Without an action it has no closing button.</summary>
    public static SceneObject Paper(SceneObject popup, Vector2 size, Action? onClose, params ReadOnlySpan<IScenePart?> parts)
    {
        var paper = Fill(popup, size, onClose, parts);
        paper.LocalScale = new(Portraits.PageScale);
        return paper;
    }

    static SceneObject Fill(SceneObject popup, Vector2 size, Action? onClose, ReadOnlySpan<IScenePart?> parts)
    {
        var column = Column(32);
        column.Stretch(new Margins(48, 40, 48, 50));
        var close = onClose is null ? null
            : IconButton("sign_cross", Looks.Coral, onClose, 104).Sounding(SoundType.WindowClose).Named("Close").Pin(new(1, 1), 28, 28, 104, 104);
        foreach (var part in parts)
        {
            if (part is { HasCarrier: false }) popup.With(part);
            else column.With(part);
        }
        return Plate(Looks.Paper with { Radius = 64 }, column, close).Named("Paper").Sized(size.X, size.Y);
    }
}
