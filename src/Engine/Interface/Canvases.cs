namespace Engine.Interface;

/// <summary>All canvases that a world shows, the hindmost first.</summary>
public sealed class Canvases
{
    readonly List<Canvas> all = [];
    readonly World world = World.Current;
    readonly LayoutQueue layout;
    readonly DrawList picture = new();
    readonly Action draw;
    Canvas? drawn;

    public static Canvases Current => World.Current.Slot<Canvases>();

    public Canvases()
    {
        draw = Draw;
        layout = world.Slot<LayoutQueue>();
        Pointers = new(this);
        world.On(Phase.Input, Pointers.Update);
        world.On(Phase.Layout, LayOut);
    }

    public IReadOnlyList<Canvas> All => all;

    /// <summary>The fingers on what the canvases show.</summary>
    public Pointers Pointers { get; }

    internal void Add(Canvas canvas)
    {
        all.Add(canvas);
        Sort();
    }

    internal void Remove(Canvas canvas) => all.Remove(canvas);

    /// <summary>Puts the canvases in order; equal ones stay as they are.</summary>
    internal void Sort()
    {
        for (var i = 1; i < all.Count; i++)
            for (var j = i; j > 0 && all[j - 1].Order > all[j].Order; j--) (all[j - 1], all[j]) = (all[j], all[j - 1]);
    }

    void LayOut()
    {
        foreach (var canvas in all) canvas.Resize();
        layout.Settle();
    }

    /// <summary>What the screen shows now, boards left out.</summary>
    public DrawList Picture() => Picture(null);

    /// <summary>What a board shows now. The list is the same for all of them.</summary>
    public DrawList Picture(Canvas? board)
    {
        drawn = board;
        world.Run(draw);
        return picture;
    }

    void Draw()
    {
        picture.Clear();
        if (drawn is not null) drawn.Draw(picture);
        else
            foreach (var canvas in all)
                if (!canvas.IsBoard) canvas.Draw(picture);
    }

    /// <summary>The frontmost element that catches input at a point of the screen, in pixels.</summary>
    public Graphic? Hit(Vector2 point)
    {
        for (var i = all.Count - 1; i >= 0; i--)
            if (all[i].Hit(point) is { } found) return found;
        return null;
    }
}
