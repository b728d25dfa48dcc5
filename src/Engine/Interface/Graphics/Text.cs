namespace Engine.Interface;

/// <summary>Words in the box: a text of the table, in the player's language, or any other.</summary>
public sealed class Text : Graphic
{
    readonly TextLayout layout = new();
    string value = "", shown = "";
    Vector2 fitted;

    public Text() => CatchesInput = false;

    /// <summary>What is shown. Setting it ends the binding to a text of the table.</summary>
    public string Value
    {
        get => Localized?.Value ?? value;
        set
        {
            Localized = null;
            this.value = value;
            Renew();
        }
    }

    /// <summary>Binds to a text of the table; the language and the variables in it may change later.</summary>
    public LocalizedText? Localized
    {
        get;
        set
        {
            if (field is { } old && value is null) this.value = old.Value; // what stood there stays
            field = value;
            Renew();
        }
    }

    /// <summary>The key of the table's text that is shown.</summary>
    public string Key
    {
        get => Localized?.Key ?? "";
        set
        {
            if (Localized is { } bound) bound.Key = value;
            else Localized = new(value);
        }
    }

    public string Font { get; set => Set(ref field, value); } = "";
    public float FontSize { get; set => Set(ref field, value); } = 32;

    /// <summary>When it is more than 0, text that doesn't fit its box shrinks down to this size.</summary>
    public float MinFontSize { get; set => Set(ref field, value); }

    /// <summary>Gives all digits the same width, so that a number that counts stands still.</summary>
    public bool CountsEvenly { get => layout.CountsEvenly; set => layout.CountsEvenly = value; }

    public bool Wraps { get; set => Set(ref field, value); }
    public TextAlign Align { get; set => Set(ref field, value); } = TextAlign.Center;

    /// <summary>Where the lines stand in a higher box, from 0, at its bottom, to 1.</summary>
    public float VerticalAlign { get; set; } = 0.5f;

    public TextLook Look { get; set; } = new(Color.White);

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        fitted = default;
        if (IsPlaced && Box.Fits != Fit.None) Box.ContentChanged();
    }

    void Renew()
    {
        if (!IsActive) return; // its language is not known yet
        Set(ref shown, Value);
    }

    protected override void OnEnabled() => Renew();
    protected override void OnLateUpdate()
    {
        if (Localized is not null) Renew();
    }

    internal override float ContentSize(int axis)
    {
        layout.Set(shown, Font, FontSize, axis == 1 && Wraps ? Box.CurrentSize.X : 0, Align);
        fitted = default; // drawn, it may have to shrink
        return MathF.Ceiling(layout.Size[axis]);
    }

    void LayOut(Vector2 room)
    {
        if (MinFontSize == 0) layout.Set(shown, Font, FontSize, Wraps ? room.X : 0, Align);
        else if (fitted != room) layout.Fit(shown, Font, MinFontSize, FontSize, fitted = room, Wraps, Align);
    }

    /// <summary>The lower left corner of the lines, within the box.</summary>
    Vector2 Corner(Rect area)
    {
        var free = area.Size - layout.Size;
        var left = Align switch { TextAlign.Left => 0, TextAlign.Center => free.X / 2, _ => free.X };
        return area.Min + new Vector2(left, free.Y * VerticalAlign);
    }

    protected internal override void Draw(DrawList list, Rect area)
    {
        if (shown.Length == 0) return;
        LayOut(area.Size);
        list.Text(layout, Corner(area), Look with { Color = Look.Color * Color with { A = 1 } });
    }

    /// <summary>What the words take, in the element's coordinates. It may be more than the box.</summary>
    public Rect Written
    {
        get
        {
            if (shown.Length == 0) return new(Box.Area.Center.X, Box.Area.Center.Y, 0, 0);
            LayOut(Box.Size);
            var corner = Corner(Box.Area);
            return new(corner.X, corner.Y, layout.Size.X, layout.Size.Y);
        }
    }

    // ---- For those who write in it ----

    /// <summary>From line to line.</summary>
    public float LineHeight => layout.LineHeight * FontSize;

    /// <summary>The lower end of a caret before a letter, in the element's coordinates.</summary>
    public Vector2 CaretAt(int place)
    {
        LayOut(Box.Size);
        return Corner(Box.Area) + layout.Caret(place);
    }

    /// <summary>The place in the text that is nearest to a point.</summary>
    public int PlaceAt(Vector2 point)
    {
        LayOut(Box.Size);
        return layout.IndexAt(point - Corner(Box.Area));
    }
}
