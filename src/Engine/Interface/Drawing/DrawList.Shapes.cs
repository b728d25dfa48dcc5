namespace Engine.Interface;

public sealed partial class DrawList
{
    /// <summary>The tangent of 18°, by which bands of light lean.</summary>
    const float Lean = 0.325f;

    /// <summary>
    /// A rounded rectangle with everything that belongs to its look: fill, rim, lip, glint, shadow. Each is one quad:
    /// the form, less a moved copy of it.
    /// </summary>
    public void Shape(Rect area, in ShapeLook look)
    {
        if (Alpha <= 0 || area.Width <= 0 || area.Height <= 0) return;
        var half = area.Size / 2;
        var quad = Start(area.Center, -half, half);
        SetForm(ref quad, half, look);
        var rim = look.Dash > 0 ? 0 : look.RimWidth;

        if (look.Shadow.A > 0)
        {
            var shadow = quad;
            shadow.Origin -= quad.Up * look.ShadowDrop;
            AddLayer(shadow, look.Shadow, new(look.ShadowBlur > 0 ? 0 : rim, look.ShadowBlur / 2, look.ShadowDrop, rim - 1));
        }
        if (rim > 0 && look.Rim.A > 0) AddLayer(quad, look.Rim, new(rim, 0, 0, -1));
        var lip = look.LipAt(area.Height);
        if (look.Top.A > 0 || look.Bottom.A > 0 || look.Fill is not null) AddFill(quad, look, lip);
        if (look.Sheen.A > 0 && area.Height >= look.SheenFrom) AddSheen(quad, look.Sheen, lip);
        if (lip > 0 && look.Lip.A > 0) AddLayer(quad, look.Lip, new(0, 0, lip, 0));
        if (look.EdgeHeight > 0 && look.Edge.A > 0) AddLayer(quad, look.Edge, new(0, 0, -look.EdgeHeight, 0));
        if (look.Glint.A > 0) AddGlint(area, look.Glint);
        if (look.Dash > 0) AddDashes(quad, look);
    }

    /// <summary>A bent stroke with round ends, clockwise from a turn to another; 0 is up, 1 is once around.</summary>
    public void Arc(Vector2 center, float radius, float width, float from, float to, Color color)
    {
        if (Alpha <= 0 || to <= from) return;
        var reach = new Vector2(radius + width / 2 + 1);
        var quad = Start(center, -reach, reach);
        quad.Set(QuadForm.Arc, QuadPaint.Along);
        quad.Corners = new(radius, width / 2, (from + to) * MathF.PI, Math.Min(1, to - from) * MathF.PI);
        quad.Color0 = quad.Color1 = Pack(color);
        quad.Stops = Vector4.One;
        Add(quad);
    }

    void SetForm(ref Quad quad, Vector2 half, in ShapeLook look)
    {
        quad.Half = half;
        var radius = Math.Min(look.RadiusAt(half.Y * 2), Math.Min(half.X, half.Y));
        if (look.Form is { } form)
        {
            quad.Set(QuadForm.Polygon, QuadPaint.Along);
            quad.Corners = new(facts.Count, form.Count, radius, 0);
            form.Write(half * 2, radius, facts);
        }
        else
        {
            quad.Set(QuadForm.Box, QuadPaint.Along);
            quad.Corners = look.Corners is { } own ? Vector4.Min(own, new(Math.Min(half.X, half.Y))) : new(radius);
        }
    }

    /// <summary>One colour on a form that is grown and blurred, less a raised and grown copy of itself.</summary>
    void AddLayer(Quad quad, Color color, Vector4 edge)
    {
        quad.Edge = edge;
        var reach = new Vector2(edge.X + edge.Y * 3 + 1); // a blur is three deviations wide, a sharp edge half a pixel
        (quad.Min, quad.Max) = (quad.Min - reach, quad.Max + reach);
        quad.Color0 = quad.Color1 = Pack(color);
        quad.Stops = Vector4.One;
        if (!AddAround(quad)) Add(quad);
    }

    /// <summary>
    /// A large plate's rim, light edge or shadow as four strips around the middle, where its copy cuts everything out:
    /// on a large plate that is most of the pixels. False where it isn't worth it.
    /// </summary>
    bool AddAround(in Quad quad)
    {
        const float leastPixels = 10_000;
        if ((QuadForm)(quad.Kind & 255) != QuadForm.Box || Transform.M12 != 0 || Transform.M21 != 0) return false;
        var corners = quad.Corners;
        var radius = Math.Max(Math.Max(corners.X, corners.Y), Math.Max(corners.Z, corners.W));
        // The copy, less its soft edge, and less what its corners leave out.
        var half = quad.Half + new Vector2(quad.Edge.W - 1 - radius * 0.3f);
        var (low, high) = (new Vector2(0, quad.Edge.Z) - half, new Vector2(0, quad.Edge.Z) + half);
        (low, high) = (Vector2.Max(low, quad.Min), Vector2.Min(high, quad.Max));
        var hole = high - low;
        if (hole.X <= 0 || hole.Y <= 0 || hole.X * hole.Y * Math.Abs(Transform.GetDeterminant()) < leastPixels) return false;
        AddPart(quad, quad.Min, new(quad.Max.X, low.Y));
        AddPart(quad, new(quad.Min.X, low.Y), new(low.X, high.Y));
        AddPart(quad, new(high.X, low.Y), new(quad.Max.X, high.Y));
        AddPart(quad, new(quad.Min.X, high.Y), quad.Max);
        return true;
    }

    void AddPart(Quad quad, Vector2 min, Vector2 max)
    {
        if (min.X >= max.X || min.Y >= max.Y) return;
        (quad.Min, quad.Max) = (min, max);
        Add(quad);
    }

    void AddFill(Quad quad, in ShapeLook look, float lip)
    {
        if (look.Focus is { } focus)
        {
            var form = (QuadForm)(quad.Kind & 255);
            quad.Set(form, look.Rays > 0 ? QuadPaint.Rays : QuadPaint.Around);
            var reach = look.Rays > 0 ? new(Math.Max(quad.Half.X, quad.Half.Y)) : quad.Half;
            quad.Flow = new(focus * quad.Half, 1 / reach.X, 1 / reach.Y);
            quad.Extra = new(look.Rays, look.RayTurn, 0, 0);
        }
        else quad.Flow = new Vector4(0, -1, quad.Half.Y, 0) / (quad.Half.Y * 2 - lip);

        if (look.Fill is { } fill)
        {
            quad.Stops = new(fill[1].At, fill[2].At, fill[3].At, fill[4].At);
            (quad.Color0, quad.Color1, quad.Color2) = (Pack(fill[0].Color), Pack(fill[1].Color), Pack(fill[2].Color));
            (quad.Color3, quad.Color4) = (Pack(fill[3].Color), Pack(fill[4].Color));
        }
        else
        {
            quad.Stops = Vector4.One;
            quad.Color0 = Pack(look.Top);
            quad.Color1 = quad.Color2 = quad.Color3 = quad.Color4 = Pack(look.Bottom);
        }
        (quad.Min, quad.Max) = (quad.Min - Vector2.One, quad.Max + Vector2.One);
        Add(quad);
    }

    void AddSheen(Quad quad, Color color, float lip)
    {
        quad.Set((QuadForm)(quad.Kind & 255), QuadPaint.Bands);
        var (left, width) = (-quad.Half.X + lip / 2 * Lean, quad.Half.X * 2);
        var (first, second) = (left + width * 0.2f, left + width * 0.74f);
        quad.Flow = new(first, first + 74, first + 96, first + 118);
        quad.Stops = new(second, second + 116, Lean, 0);
        quad.Color0 = Pack(color);
        Add(quad);
    }

    void AddGlint(Rect area, Color color)
    {
        var scale = Math.Clamp(area.Height / 172, 0.7f, 1);
        var look = new ShapeLook(color, 11);
        var corner = new Vector2(area.X + 26 * scale, area.Y + area.Height - 26 * scale);
        Shape(new(corner.X, corner.Y, 34 * scale, 11 * scale), look);
        Shape(new(corner.X + 41 * scale, corner.Y, 11 * scale, 11 * scale), look);
    }

    void AddDashes(Quad quad, in ShapeLook look)
    {
        var radius = quad.Corners.X;
        // Half a dash or half a gap meets each side's middle, so that the pattern closes.
        var quarter = quad.Half.X + quad.Half.Y - 2 * radius + radius * MathF.PI / 2;
        var halfSteps = Math.Max(1, MathF.Round(quarter / (look.Dash * 1.38f) * 2));
        quad.Set(QuadForm.Dashes, QuadPaint.Along);
        quad.Corners = new(radius, look.RimWidth / 2, look.Dash, quarter / halfSteps * 2);
        var reach = new Vector2(look.RimWidth / 2 + 1);
        (quad.Min, quad.Max) = (quad.Min - reach, quad.Max + reach);
        quad.Color0 = quad.Color1 = Pack(look.Rim);
        quad.Stops = Vector4.One;
        Add(quad);
    }
}
