namespace Engine.Interface;

public sealed partial class DrawList
{
    readonly List<Clip> clips = [];

    /// <summary>A clip's place in the facts, and the pixels outside which it shows nothing.</summary>
    readonly record struct Clip(int Fact, Vector2 Min, Vector2 Max)
    {
        public bool Sees(in Quad quad)
        {
            var (middle, half) = ((quad.Min + quad.Max) / 2, (quad.Max - quad.Min) / 2);
            var center = quad.Origin + quad.Right * middle.X + quad.Up * middle.Y;
            var reach = Vector2.Abs(quad.Right) * half.X + Vector2.Abs(quad.Up) * half.Y;
            var (min, max) = (center - reach, center + reach);
            return min.X < Max.X && min.Y < Max.Y && max.X > Min.X && max.Y > Min.Y;
        }
    }

    /// <summary>Shows only what lies in the area, until the matching <see cref="PopClip"/>. Clips nest.</summary>
    public void PushClip(Rect area, float radius = 0) => PushClip(area, radius, isHole: false);

    /// <summary>Shows only what lies outside the area: dims everything but one button.</summary>
    public void PushHole(Rect area, float radius = 0) => PushClip(area, radius, isHole: true);

    void PushClip(Rect area, float radius, bool isHole)
    {
        var outer = clips.Count > 0 ? clips[^1] : new(-1, new(float.MinValue), new(float.MaxValue));
        var toPixels = Matrix3x2.CreateTranslation(area.Center) * Transform;
        var half = area.Size / 2;
        var fact = facts.Count;
        // A graphic that is squeezed to nothing has no way back from pixels, and shows nothing.
        if (!Matrix3x2.Invert(toPixels, out var back)) back = Matrix3x2.CreateTranslation(float.MaxValue, 0);
        facts.Add(new(back.M11, back.M12, back.M21, back.M22));
        facts.Add(new(back.M31, back.M32, half.X, half.Y));
        facts.Add(new(Math.Min(radius, Math.Min(half.X, half.Y))));
        facts.Add(new(outer.Fact, isHole ? -1 : 1, 0, 0));

        if (isHole)
        {
            clips.Add(outer with { Fact = fact });
            return;
        }
        var reach = new Vector2(Math.Abs(toPixels.M11) * half.X + Math.Abs(toPixels.M21) * half.Y,
            Math.Abs(toPixels.M12) * half.X + Math.Abs(toPixels.M22) * half.Y);
        clips.Add(new(fact, Vector2.Max(outer.Min, toPixels.Translation - reach),
            Vector2.Min(outer.Max, toPixels.Translation + reach)));
    }

    public void PopClip() => clips.RemoveAt(clips.Count - 1);
}
