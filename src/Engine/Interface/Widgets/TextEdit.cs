using System.Globalization;

namespace Engine.Interface;

/// <summary>
/// Text with a caret and a selection, changed the way that keyboards do. Steps go over whole characters as people see
/// them: an emoji or a letter with its marks is one.
/// </summary>
public sealed class TextEdit
{
    public string Text { get; private set; } = "";

    /// <summary>The place that typing changes, before the letter with this index.</summary>
    public int Caret { get; private set; }

    /// <summary>The other end of the selection; the same as the caret when nothing is selected.</summary>
    public int Anchor { get; private set; }

    /// <summary>Letters that it may hold; 0 for any number.</summary>
    public int Limit { get; set; }

    public bool IsMultiline { get; set; }

    public int Start => Math.Min(Caret, Anchor);
    public int End => Math.Max(Caret, Anchor);
    public string Selected => Text[Start..End];

    public void Set(string text)
    {
        var wasBehindAll = Caret == Text.Length;
        Text = Clean(text, Limit > 0 ? Limit : int.MaxValue);
        Caret = Anchor = wasBehindAll ? Text.Length : Boundary(Math.Min(Caret, Text.Length));
    }

    /// <summary>Puts text in the place of the selection, as much of it as the limit allows.</summary>
    public void Insert(string text)
    {
        var room = Limit > 0 ? Limit - Text.Length + (End - Start) : int.MaxValue;
        text = Clean(text, room);
        var at = Start + text.Length;
        Text = Text[..Start] + text + Text[End..];
        Caret = Anchor = at;
    }

    /// <summary>Removes the selection, or the character before or behind the caret.</summary>
    public void Erase(bool forwards, bool word = false)
    {
        if (Start == End) Anchor = Beside(Caret, forwards, word);
        Insert("");
    }

    /// <summary>Moves the caret to the next character or word; the anchor stays if the selection is to grow.</summary>
    public void Step(bool forwards, bool word, bool select)
    {
        if (!select && Start != End && !word) MoveTo(forwards ? End : Start, false);
        else MoveTo(Beside(Caret, forwards, word), select);
    }

    public void MoveTo(int place, bool select)
    {
        Caret = Boundary(Math.Clamp(place, 0, Text.Length));
        if (!select) Anchor = Caret;
    }

    public void Select(int from, int to)
    {
        MoveTo(from, false);
        MoveTo(to, true);
    }

    int Beside(int place, bool forwards, bool word)
    {
        if (forwards)
        {
            if (!word) return place + StringInfo.GetNextTextElementLength(Text, place);
            while (place < Text.Length && !char.IsWhiteSpace(Text[place])) place++;
            while (place < Text.Length && char.IsWhiteSpace(Text[place])) place++;
            return place;
        }
        if (!word) return Boundary(place - 1);
        while (place > 0 && char.IsWhiteSpace(Text[place - 1])) place--;
        while (place > 0 && !char.IsWhiteSpace(Text[place - 1])) place--;
        return place;
    }

    /// <summary>The last gap between characters up to a place.</summary>
    int Boundary(int place)
    {
        var gap = 0;
        while (gap < place)
        {
            var next = gap + StringInfo.GetNextTextElementLength(Text, gap);
            if (next > place) break;
            gap = next;
        }
        return gap;
    }

    /// <summary>The text without what cannot be shown, cut between characters.</summary>
    string Clean(string text, int room)
    {
        text = text.ReplaceLineEndings("\n");
        text = string.Concat(text.Where(letter => !char.IsControl(letter) || letter == '\n' && IsMultiline));
        if (text.Length <= room) return text;
        var end = 0;
        for (int next; (next = end + StringInfo.GetNextTextElementLength(text, end)) <= room;) end = next;
        return text[..end];
    }
}
