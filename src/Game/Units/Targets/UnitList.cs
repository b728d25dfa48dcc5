using System.Collections;

namespace Units;

/// <summary>Units in the order in which they came, for those who look for the closest one.</summary>
public sealed class UnitList : IReadOnlyList<BasicUnitBehaviour>
{
    readonly List<BasicUnitBehaviour> units = [];
    readonly UnitIndex index = new();
    long changes;

    public int Count => units.Count;
    public BasicUnitBehaviour this[int at] => units[at];

    public void Add(BasicUnitBehaviour unit)
    {
        units.Add(unit);
        changes++;
    }

    public void Remove(BasicUnitBehaviour unit)
    {
        if (units.Remove(unit)) changes++;
    }

    /// <summary>The closest one on the ground that counts; the first among equally close ones.</summary>
    public BasicUnitBehaviour? Closest<T>(Vector3 place, T filter) where T : struct, UnitIndex.IFilter
    {
        if (index.Begin(changes))
        {
            foreach (var unit in units) index.Add(unit.Self, unit, unit.State.Team);
            index.End();
        }
        return index.Nearest(place, filter, onGround: true, lastWins: false);
    }

    public IEnumerator<BasicUnitBehaviour> GetEnumerator() => units.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
