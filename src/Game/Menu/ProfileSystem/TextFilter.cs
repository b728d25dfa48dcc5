using System.Text;

namespace GameCore.UI;

/// <summary>Keeps what somebody types to some kinds of letters, of any script.</summary>
public static class TextFilter
{
    public const int Longest = 12;

    public static (string Text, bool IsRejected) TextToAlphaOnly(string text) => Filter(text, Rune.IsLetter);
    public static (string Text, bool IsRejected) TextToAlphaNumericOnly(string text) => Filter(text, Rune.IsLetterOrDigit);
    public static (string Text, bool IsRejected) TextToNumericOnly(string text) => Filter(text, Rune.IsDigit);

    /// <summary>The text up to the first letter of another kind, or as much as there is room for.</summary>
    static (string, bool) Filter(string text, Func<Rune, bool> isGood)
    {
        text = text.Normalize(); // a letter and its mark may have come apart on the way here
        var end = 0;
        foreach (var letter in text.EnumerateRunes())
        {
            if (!isGood(letter)) return (text[..end], true);
            end += letter.Utf16SequenceLength;
        }
        return (TruncateText(text), false);
    }

    public static string TruncateText(string text) =>
        text.Length <= Longest ? text : text[..(char.IsHighSurrogate(text[Longest - 1]) ? Longest - 1 : Longest)];
}
