using System.Buffers;
using System.Text;
using Engine.Graphics;

namespace Engine.Interface;

/// <summary>From where on in a text letters look different.</summary>
readonly record struct TextStyle(int Start, Color? Color = null, bool IsBold = false, Sprite? Icon = null);

/// <summary>
/// Reads the marks in a rich text: <c>&lt;b&gt;</c>, <c>&lt;color=#FFB21C&gt;</c>, both ended with a slash, and
/// <c>&lt;icon=coin&gt;</c>. What is no mark stays as it is.
/// </summary>
static class Markup
{
    /// <summary>The letter that stands in the text for an icon.</summary>
    public const char Icon = '\uFFFC';

    public static string Read(string text, Func<string, Sprite?>? icons, List<TextStyle> styles)
    {
        var plain = new StringBuilder(text.Length);
        var colors = new Stack<Color?>([null]);
        var bold = 0;
        for (var i = 0; i < text.Length; i++)
        {
            var end = text[i] == '<' ? text.IndexOf('>', i) : -1;
            var mark = end < 0 ? "" : text[(i + 1)..end];
            var now = new TextStyle(plain.Length);
            if (mark == "b") bold++;
            else if (mark == "/b" && bold > 0) bold--;
            else if (mark == "/color" && colors.Count > 1) colors.Pop();
            else if (IsColor(mark)) colors.Push(mark[6..]);
            else if (mark.StartsWith("icon=", StringComparison.Ordinal) && icons?.Invoke(mark[5..]) is { } icon)
            {
                styles.Add(now with { Icon = icon });
                plain.Append(Icon);
                now = now with { Start = plain.Length };
            }
            else
            {
                plain.Append(text[i]);
                continue;
            }
            styles.Add(now with { Color = colors.Peek(), IsBold = bold > 0 });
            i = end;
        }
        return plain.ToString();
    }

    static bool IsColor(string mark) => mark.Length is 13 or 15 && mark.StartsWith("color=#", StringComparison.Ordinal)
        && mark.AsSpan(7).IndexOfAnyExcept(hexDigits) < 0;

    static readonly SearchValues<char> hexDigits = SearchValues.Create("0123456789ABCDEFabcdef");
}
