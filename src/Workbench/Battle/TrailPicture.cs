using System.Globalization;
using System.Text;
using Engine.Navigation;
using GameCore.Multiplayer;
using Units;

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
                Add($"""<polygon points="{string.Join(' ', corners.Select(c => Point(c.X, c.Y)))}" fill="{(area == Areas.Bridge ? "#E9C68C" : "#88BC4A")}" stroke="#2C2A4A" stroke-width=".02"/>""");
        foreach (var (unit, trail) in trails)
        {
            var color = unit.State.Team == Skirmish.Blue ? "#2B7BFF" : "#F0323C";
            Add($"""<polyline points="{string.Join(' ', trail.Select(p => Point(p.X, p.Z)))}" fill="none" stroke="{color}" stroke-width=".06" opacity=".7"/>""");
            var end = trail[^1];
            Add($"""<circle cx="{end.X}" cy="{-end.Z}" r="{unit.Radius}" fill="{color}" opacity="{(unit.IsDestroyed || unit.IsDead ? 0.25 : 0.9)}"/>""");
        }
        svg.Append("</svg>");
        File.WriteAllText(file, svg.ToString());
    }

    void Add(FormattableString line) => svg.AppendLine(line.ToString(CultureInfo.InvariantCulture));

    static string Point(float x, float z) => string.Create(CultureInfo.InvariantCulture, $"{x:0.00},{-z:0.00}");
}
