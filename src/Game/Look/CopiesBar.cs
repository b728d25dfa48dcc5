using Engine.Interface;
using static Game.Look.Widgets;

namespace Game.Look;

/// <summary>Copies of a card that the next level needs. With enough of them an arrow says so; 0 needed is the top level.</summary>
public sealed class CopiesBar : BoxPart
{
    public static readonly Vector2 Size = new(210, 42);

    readonly Slider bar;
    readonly Text words;
    readonly SceneObject arrow;

    public CopiesBar()
    {
        bar = Bar(0, "", Looks.BlueFill, out words);
        arrow = UpgradeArrow().Pin(new(0, 0.5f), -10, 4, 48, 50).Hidden();
        bar.With(this, arrow).Named("Copies").Sized(Size.X, Size.Y);
    }

    /// <summary>A text that names both numbers as HAVE and NEED, where there is room for it.</summary>
    public string? Words { get; init; }

    public void Show(int copies, int needed)
    {
        var (isTop, isEnough) = (needed == 0, needed > 0 && copies >= needed);
        bar.Value = isTop ? 1 : (float)copies / needed;
        bar.Fill!.Self.Require<Shape>().Look = isTop ? Looks.SunFill : isEnough ? Looks.LeafFill : Looks.BlueFill;
        arrow.Active = isEnough;
        words.Look = isTop ? Letters.Dark : Letters.Outlined;
        if (isTop) words.Key = "Card.TopLevel";
        else if (Words is null) words.Value = $"{Texts.Number(copies)}/{needed}";
        else words.Localized = new(Words) { ["HAVE"] = Texts.Number(copies), ["NEED"] = needed };
    }
}
