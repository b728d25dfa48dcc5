using Engine.Interface;

namespace Game.Look;

/// <summary>Small pieces of paper and light that are thrown up, tumble and sink: a few all the time, many at once when asked.</summary>
public sealed class Glitter : Graphic
{
    const int Most = 110;
    const float Gravity = -900, Drag = 1.5f;

    struct Piece
    {
        public double Born;
        public float Life, Size, Spin;
        public Vector2 From, Speed;
        public Color Color;
    }

    readonly Piece[] pieces = new Piece[Most];
    int next;
    double nextAt;

    public Glitter() => CatchesInput = false;

    public IReadOnlyList<Color> Colors { get; set; } = ["#FFE866", "#FFF6CF", "#FFC247"];

    /// <summary>Where they fly up, from the middle of the box.</summary>
    public Vector2 Origin { get; set; }

    /// <summary>How many fly up by themselves in a second.</summary>
    public float PerSecond { get; set; }

    /// <summary>Throws up so many at once, with a speed in units a second.</summary>
    public void Burst(int count, float speed)
    {
        for (var i = 0; i < count; i++) Throw(speed * World.ShowRandom.Range(0.35f, 1), 1.1f);
    }

    void Throw(float speed, float spread)
    {
        var random = World.ShowRandom;
        var (sin, cos) = MathF.SinCos(random.Range(-spread, spread));
        pieces[next] = new()
        {
            Born = World.Time.RealNow, Life = random.Range(1.1f, 2.4f), Size = random.Range(9, 24), Spin = random.Range(-7, 7f),
            From = Origin, Speed = new Vector2(sin, cos) * speed, Color = Colors[random.Range(0, Colors.Count)],
        };
        next = (next + 1) % Most;
    }

    protected override void OnUpdate()
    {
        if (PerSecond <= 0 || World.Time.RealNow < nextAt) return;
        nextAt = World.Time.RealNow + 1 / PerSecond;
        Throw(World.ShowRandom.Range(700, 1500), 0.55f);
    }

    protected override void Draw(DrawList list, Rect area)
    {
        var (place, now) = (list.Transform, World.Time.RealNow);
        foreach (ref readonly var piece in pieces.AsSpan())
        {
            var age = (float)(now - piece.Born);
            if (piece.Life == 0 || age >= piece.Life) continue;
            // Air slows what is light, so it soon only sinks.
            var flown = (1 - MathF.Exp(-Drag * age)) / Drag;
            var at = area.Center + piece.From + piece.Speed * flown + new Vector2(0, Gravity / Drag * (age - flown) * 0.5f);
            var size = new Vector2(piece.Size, piece.Size * (0.25f + 0.75f * MathF.Abs(MathF.Cos(age * piece.Spin))));
            size *= Math.Min(1, (piece.Life - age) * 4);
            list.Transform = Matrix3x2.CreateRotation(age * piece.Spin) * Matrix3x2.CreateTranslation(at) * place;
            list.Shape(new(-size.X / 2, -size.Y / 2, size.X, size.Y), new(piece.Color, 4));
        }
        list.Transform = place;
    }
}
