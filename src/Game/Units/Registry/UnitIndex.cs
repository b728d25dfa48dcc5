namespace Units;

/// <summary>
/// Finds units by their place. Whoever keeps the units lists them in the order that decides between equals, and again
/// whenever somebody has moved, come or gone; so an answer is the one that a walk over the whole list would give.
/// </summary>
public sealed class UnitIndex
{
    public readonly record struct Item(SceneObject Self, BasicUnitBehaviour? Unit, int Team, Vector3 Place);

    /// <summary>Says whether a unit counts. A struct, so that the search is compiled for it.</summary>
    public interface IFilter
    {
        bool Takes(in Item item);
    }

    readonly World world = World.Current;
    readonly PlaneGrid grid = new();
    readonly List<int> found = [];
    readonly List<List<BasicUnitBehaviour>> answers = [];
    int answersGiven;
    Item[] items = new Item[64];
    Vector2[] places = new Vector2[64];
    int count;
    long seenMoves = -1, seenChanges = -1, answeredStep = -1;

    /// <summary>Whether the units have to be listed anew, after so many changes of who they are.</summary>
    public bool Begin(long changes)
    {
        if (seenMoves == world.PoseChanges && seenChanges == changes) return false;
        count = 0;
        seenChanges = changes;
        return true;
    }

    public void Add(SceneObject self, BasicUnitBehaviour? unit, int team)
    {
        if (count == items.Length)
        {
            Array.Resize(ref items, count * 2);
            Array.Resize(ref places, count * 2);
        }
        var place = self.Position;
        places[count] = new(place.X, place.Z);
        items[count++] = new(self, unit, team, place);
    }

    public void End()
    {
        grid.Fill(places.AsSpan(0, count));
        seenMoves = world.PoseChanges;
    }

    public ReadOnlySpan<Item> All => items.AsSpan(0, count);

    /// <summary>
    /// The unit nearest to a place, on the ground or through the air; none when there is none. Between equally near
    /// ones the first or the last in the list wins.
    /// </summary>
    public BasicUnitBehaviour? Nearest<T>(Vector3 place, T filter, bool onGround, bool lastWins)
        where T : struct, IFilter =>
        NearestItem(place, filter, onGround, lastWins) is >= 0 and var at ? items[at].Unit : null;

    public SceneObject? NearestObject<T>(Vector3 place, T filter, bool onGround, bool lastWins)
        where T : struct, IFilter =>
        NearestItem(place, filter, onGround, lastWins) is >= 0 and var at ? items[at].Self : null;

    int NearestItem<T>(Vector3 place, T filter, bool onGround, bool lastWins) where T : struct, IFilter
    {
        // Units stand close together, so a small circle mostly does; nobody outside of it is nearer than its edge.
        for (var range = 2.5f; ; range *= 2.5f)
        {
            var (best, least) = (-1, float.PositiveInfinity);
            foreach (var row in grid.Near(new(place.X, place.Z), range))
                foreach (var i in row)
                {
                    ref readonly var item = ref items[i];
                    var way = item.Place - place;
                    var distance = way.X * way.X + way.Z * way.Z + (onGround ? 0 : way.Y * way.Y);
                    if (distance > least || !filter.Takes(item)) continue;
                    if (distance == least && i > best != lastWins) continue;
                    (best, least) = (i, distance);
                }
            if (least < range * range || range > 100) return best;
        }
    }

    /// <summary>
    /// All units that count, in the order of the list, among those near a place or somewhat farther away. The answer is
    /// good for this step: the next one uses its list again.
    /// </summary>
    public List<BasicUnitBehaviour> Near<T>(Vector3 place, float range, T filter) where T : struct, IFilter
    {
        found.Clear();
        foreach (var row in grid.Near(new(place.X, place.Z), range))
            foreach (var i in row)
                if (items[i].Unit is not null && filter.Takes(items[i])) found.Add(i);
        found.Sort();
        var units = NextAnswer();
        foreach (var i in found) units.Add(items[i].Unit!);
        return units;
    }

    /// <summary>An empty list that nobody else has in this step; a hit may well lead to another search.</summary>
    List<BasicUnitBehaviour> NextAnswer()
    {
        if (answeredStep != world.Time.FixedSteps) (answeredStep, answersGiven) = (world.Time.FixedSteps, 0);
        if (answersGiven == answers.Count) answers.Add(new(32));
        var answer = answers[answersGiven++];
        answer.Clear();
        return answer;
    }
}
