using System.Text.RegularExpressions;
using Engine.Interface;

namespace Game.Look;

/// <summary>Finds what no eye would look for in every screen, language and device: words that leave their place, or were never written.</summary>
public static partial class ScreenCheck
{
    /// <summary>Letters may touch an edge.</summary>
    const float Tolerance = 8;

    /// <summary>The words that can be seen now and leave the plate that they stand on, or the screen; and keys that no text has.</summary>
    public static IEnumerable<string> Faults()
    {
        foreach (var canvas in Canvases.Current.All)
        {
            if (canvas.IsBoard || canvas.Self.Parent is not null) continue;
            var sheet = OnSheet(canvas.Box, canvas.Box.Area);
            foreach (var text in canvas.Self.GetAll<Text>())
            {
                if (!IsSeen(text) || text.Value.Length == 0) continue;
                var words = OnSheet(text.Box, text.Written);
                if (!Touches(words, sheet)) continue; // a page that lies beside
                if (Key.IsMatch(text.Value)) yield return $"{text.Self.Path}: there is no text {text.Value}";
                var place = PlaceOf(text) ?? sheet;
                if (words.X < place.X - Tolerance || words.Max.X > place.Max.X + Tolerance)
                    yield return $"{text.Self.Path}: \"{text.Value}\" is {words.Width:0} wide, its place {place.Width:0}";
                else if (words.Height > place.Height + 2 * Tolerance && !IsScrolled(text))
                    yield return $"{text.Self.Path}: \"{text.Value}\" is {words.Height:0} high, its place {place.Height:0}";
            }
        }
    }

    [GeneratedRegex(@"^[A-Z]\w+(\.[A-Z]\w+)+$")]
    private static partial Regex Key { get; }

    static bool IsSeen(Text text)
    {
        if (text.Color.A == 0) return false;
        for (var node = text.Self; node is not null; node = node.Parent)
            if (node.Get<CanvasGroup>() is { Alpha: < 0.9f } || node.LocalScale.X < 0.5f) return false; // on its way in or out
        return true;
    }

    static bool IsScrolled(Text text) => text.Self.GetAbove<ScrollView>() is not null;

    /// <summary>The nearest thing around the words that is drawn, or what cuts them off.</summary>
    static Rect? PlaceOf(Text text)
    {
        for (var node = text.Self.Parent; node is not null; node = node.Parent)
        {
            if (node.Placement is Box box && (node.Get<Mask>() is not null || node.Get<Shape>() is not null || node.Get<Image>() is not null))
                return OnSheet(box, box.Area);
        }
        return null;
    }

    static Rect OnSheet(Box box, Rect area)
    {
        var (min, max) = (box.Self.ToWorld(new(area.Min, 0)).AsVector2(), box.Self.ToWorld(new(area.Max, 0)).AsVector2());
        var (low, high) = (Vector2.Min(min, max), Vector2.Max(min, max));
        return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    static bool Touches(Rect a, Rect b) => a.X < b.Max.X && a.Max.X > b.X && a.Y < b.Max.Y && a.Max.Y > b.Y;
}
