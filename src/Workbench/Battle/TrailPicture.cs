using System.Globalization;
using System.Text;
using Engine.Navigation;
using Units;
using Utilities;

namespace Workbench.Battle;

/// <summary>The ground from above with the ways that all units have taken, as an SVG file.</summary>
sealed class TrailPicture(Skirmish fight)
{
    readonly Dictionary<BasicUnitBehaviour, List<Vector3>> trails = [];
    readonly StringBuilder svg = new();

    /// <summary>Notes where everybody is now.</summary>
    public void Note()
    {
        foreach (var unit in fight.Units)
        {
            if (!trails.TryGetValue(unit, out var trail)) trails[unit] = trail = [];
            trail.Add(unit.Self.Position);
        }
    }

    public void Save(string file)
    {
        svg.Append("""<svg xmlns="http://www.w3.org/2000/svg" width="760" height="1500" viewBox="-10 -20 20 40">""");
        svg.Append("""<rect x="-10" y="-20" width="20" height="40" fill="#2FB9D4"/>""");
        foreach (var (corners, area) in fight.Ask(() => Navigation.Current.Mesh.Outlines.ToList()))
            if (area != Areas.Air)
                Line("polygon", corners, area == Areas.Bridge ? "#E9C68C" : "#88BC4A", "#2C2A4A", 0.02f);
        foreach (var (unit, trail) in trails)
        {
            var color = unit.State.Team == Skirmish.Blue ? "#2B7BFF" : "#F0323C";
            Line("polyline", trail.Select(place => place.ToVector2()), "none", color, 0.06f);
            var (end, opacity) = (trail[^1], unit.IsDestroyed || unit.IsDead ? 0.25f : 0.9f);
            Add($"""<circle cx="{end.X}" cy="{-end.Z}" r="{unit.Radius}" fill="{color}" opacity="{opacity}"/>""");
        }
        svg.Append("</svg>");
        File.WriteAllText(file, svg.ToString());
    }

    void Line(string shape, IEnumerable<Vector2> points, string fill, string stroke, float width)
    {
        var places = string.Join(' ', points.Select(static point =>
            FormattableString.Invariant($"{point.X:0.00},{-point.Y:0.00}")));
        Add($"""<{shape} points="{places}" fill="{fill}" stroke="{stroke}" stroke-width="{width}"/>""");
    }

    void Add(FormattableString line) => svg.AppendLine(line.ToString(CultureInfo.InvariantCulture));
}
