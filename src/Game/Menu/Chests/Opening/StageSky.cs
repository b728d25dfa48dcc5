using Engine.Interface;

namespace GameCore.UI;

/// <summary>The light around a chest: the colours of what has just come out of it, with rays that turn.</summary>
sealed class StageSky : Graphic
{
    const float BlendSeconds = 0.2f, Blades = 20, BladesPerSecond = 6 * Blades / 360;
    static readonly Vector2 reach = new(1000, 1150);

    /// <summary>Colours from the light outwards.</summary>
    public static readonly Color[]
        Violet = ["#C9A6FF", "#8A58F0", "#5A35C4", "#34208C"],
        Gold = ["#FFF4C4", "#FFA658", "#D2639E", "#6B3FC4"];

    /// <summary>From common to mythic.</summary>
    public static readonly Color[][] Rarities =
    [
        ["#FFFFFF", "#9FB2E2", "#5A6FB0", "#34306F"], ["#E6FFD0", "#58CC62", "#15803F", "#154B5E"],
        ["#D8F1FF", "#4C9BFF", "#1F4FD0", "#2A2A9A"], ["#F6DCFF", "#B06BFA", "#7430D0", "#42209A"],
        ["#FFF2BC", "#FFB638", "#F26A1B", "#B02F4E"], ["#FFE0EC", "#FF6FA5", "#D02468", "#6A1F7A"],
    ];

    Color[] from = Violet, to = Violet;
    double changedAt = double.NegativeInfinity;
    Gradient? shown;

    public StageSky() => CatchesInput = false;

    /// <summary>Where the light comes from, in units above the middle.</summary>
    public float Height { get; set; }

    /// <summary>How strong the rays are.</summary>
    public float Rays { get; set; } = 0.2f;

    /// <summary>How much of the light is gone, while one holds one's breath.</summary>
    public float Darkness { get; set; }

    /// <param name="isSudden">There is a flash that hides the change.</param>
    public void Turn(Color[] colors, bool isSudden = false)
    {
        if (ReferenceEquals(colors, to)) return;
        from = isSudden ? colors : [.. Enumerable.Range(0, to.Length).Select(Now)];
        (to, changedAt, shown) = (colors, World.Time.RealNow, null);
    }

    float Share => Math.Clamp((float)(World.Time.RealNow - changedAt) / BlendSeconds, 0, 1);

    Color Now(int ring) => Color.Lerp(from[ring], to[ring], Share);

    protected override void Draw(DrawList list, Rect area)
    {
        if (shown is null || from != to)
        {
            shown = new((0, Now(0)), (0.32f, Now(1)), (0.66f, Now(2)), (1, Now(3)));
            if (Share >= 1) from = to;
        }
        var light = area.Center + new Vector2(0, Height);
        list.Shape(area, new(Now(3)));
        list.PushClip(area);
        list.Shape(Around(light, reach), new(default) { Fill = shown, Focus = Vector2.Zero });
        var turn = (float)(World.Time.RealNow * BladesPerSecond % 1);
        list.Shape(Around(light, new(1500)), new(Color.White.Fade(Rays), Color.White.Fade(0), 0)
        {
            Focus = Vector2.Zero, Rays = (int)Blades, RayTurn = turn,
        });
        if (Darkness > 0) list.Shape(area, new(Palette.Shadow.Fade(Darkness)));
        list.PopClip();
    }

    static Rect Around(Vector2 center, Vector2 half) => new(center.X - half.X, center.Y - half.Y, 2 * half.X, 2 * half.Y);
}
