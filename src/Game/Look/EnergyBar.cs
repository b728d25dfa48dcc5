using Engine.Interface;

namespace Game.Look;

/// <summary>The energy that pays for cards: ten cells that fill one after the other and pop when they are full.</summary>
public sealed class EnergyBar : Graphic
{
    public const int Cells = 10;

    static readonly Vector2 cell = new(74, 44);
    const float Step = 82, PopSeconds = 0.16f;

    static readonly ShapeLook bed = Looks.Well with { Radius = 26, RadiusShare = 0, Rim = "#7F5FE0", RimWidth = 4 };
    static readonly ShapeLook empty = new("#3D2A8E", 14);
    static readonly ShapeLook full = Looks.SunFill with
    {
        Radius = 14,
        RadiusShare = 0,
        Bottom = "#FF9420",
        EdgeHeight = 4,
    };

    readonly double[] filledAt = new double[Cells];
    float value;

    /// <summary>From 0 to 10.</summary>
    public float Value
    {
        get => value;
        set
        {
            for (var i = (int)this.value; i < (int)value && i < Cells; i++) filledAt[i] = World.Time.RealNow;
            this.value = Math.Clamp(value, 0, Cells);
        }
    }

    protected override void Draw(DrawList list, Rect area)
    {
        list.Shape(area, bed);
        var corner = new Vector2(area.Center.X - (Step * (Cells - 1) + cell.X) / 2, area.Center.Y - cell.Y / 2);
        for (var i = 0; i < Cells; i++)
        {
            var place = new Rect(corner.X + Step * i, corner.Y, cell.X, cell.Y);
            var share = Math.Clamp(value - i, 0, 1);
            if (share < 1) list.Shape(place, empty);
            if (share is > 0 and < 1)
            {
                list.PushClip(place with { Width = cell.X * share });
                list.Alpha *= 0.6f;
                list.Shape(place, full);
                list.Alpha /= 0.6f;
                list.PopClip();
            }
            if (share == 1)
            {
                var age = (float)(World.Time.RealNow - filledAt[i]) / PopSeconds;
                list.Shape(place.Grow(age < 1 && filledAt[i] > 0 ? cell.Y * 0.075f * (1 - age) : 0), full);
            }
        }
    }
}

/// <summary>A ring that runs round while one waits.</summary>
public sealed class WaitingRing : Graphic
{
    public float Thickness { get; set; } = 15;

    protected override void Draw(DrawList list, Rect area)
    {
        var radius = (Math.Min(area.Width, area.Height) - Thickness) / 2;
        var turn = (float)(World.Time.RealNow * 0.7 % 1);
        list.Arc(area.Center, radius, Thickness, 0, 1, Palette.Well);
        list.Arc(area.Center, radius, Thickness, turn, turn + 0.32f, Palette.SunText);
    }
}
