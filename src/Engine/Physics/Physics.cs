/*
 * Colliders add themselves here when enabled, triggers in a list of their own, so queries don't
 * find triggers and two triggers never meet. Queries walk the other list and work out each shape
 * afresh. In the Simulate phase, Step copies all shapes and files them in the grid, Meet gathers
 * the pairs that touch now but didn't a step ago, and Tell then informs both sides.
 */
namespace Engine.Physics;

public readonly record struct RayHit(Collider Collider, Vector3 Point, float Distance);

/// <summary>
/// A world's colliders: what a ray meets, what lies within a ball, and who touches whose trigger. Results come in the
/// order of distance, or of the colliders' enabling.
/// </summary>
public sealed class Physics
{
    readonly List<Collider> colliders = [], triggers = [];
    HashSet<(Collider, Collider)> touching = [], touched = [];
    readonly List<(Collider Trigger, Collider Other)> met = [];
    readonly PlaneGrid grid = new();
    Vector2[] places = [];
    Solid[] solids = [];
    float largest;

    public Physics() => World.Current.On(Phase.Simulate, Step);

    public static Physics Current => Of(World.Current);

    internal static Physics Of(World world) => world.Slot<Physics>();

    /// <summary>
    /// Sets one bit for each layer: layers 0 and 3 give 1 | 8 = 9, and 9 &gt;&gt; 3 &amp; 1 is 1
    /// again in a query. No layers give 0, which finds nothing.
    /// </summary>
    public static int Mask(params ReadOnlySpan<int> layers)
    {
        var mask = 0;
        foreach (var layer in layers) mask |= 1 << layer;
        return mask;
    }

    internal void Add(Collider collider) => (collider.IsTrigger ? triggers : colliders).Add(collider);

    /// <summary>
    /// Looks in both lists, since IsTrigger may have changed after Add chose one by it.
    /// </summary>
    internal void Remove(Collider collider) => _ = triggers.Remove(collider) || colliders.Remove(collider);

    // ---- Queries ----

    /// <summary>
    /// The first collider that a ray, or a ball that moves along it, meets; of those that are wanted, if that is said.
    /// </summary>
    public bool RayCast(Ray ray, float distance, int layers, out RayHit hit, float radius = 0, Func<Collider, bool>? wanted = null)
    {
        hit = default;
        foreach (var collider in colliders)
        {
            if ((layers >> collider.Layer & 1) == 0 || collider.Solid.Meet(ray, distance, radius) is not { } at)
                continue;
            if (wanted?.Invoke(collider) == false) continue;
            // The reach has shrunk to the best hit, but Meet still accepts an equal distance; then
            // the collider enabled first stays.
            if (hit.Collider is not null && at >= hit.Distance) continue;
            hit = new(collider, ray.At(at), at);
            distance = at;
        }
        return hit.Collider is not null;
    }

    /// <summary>All colliders along a ray, the nearest first.</summary>
    public void RayCastAll(Ray ray, float distance, int layers, List<RayHit> hits)
    {
        hits.Clear();
        foreach (var collider in colliders)
            if ((layers >> collider.Layer & 1) != 0 && collider.Solid.Meet(ray, distance, 0) is { } at)
                hits.Add(new(collider, ray.At(at), at));
        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
    }

    /// <summary>All colliders that a ball touches. An object with two colliders is found twice.</summary>
    public void Overlap(Vector3 center, float radius, int layers, List<Collider> found)
    {
        found.Clear();
        foreach (var collider in colliders)
            if ((layers >> collider.Layer & 1) != 0 && collider.Solid.DistanceTo(center) <= radius) found.Add(collider);
    }

    // ---- Triggers ----

    void Step()
    {
        // With the last trigger gone, one more step runs to empty the old pairs, so that a trigger
        // that comes back reports its touches anew.
        if (triggers.Count == 0 && touching.Count == 0) return;
        if (places.Length < colliders.Count)
            (places, solids) = (new Vector2[colliders.Count * 2], new Solid[colliders.Count * 2]);
        largest = 0;
        for (var i = 0; i < colliders.Count; i++)
        {
            solids[i] = colliders[i].Solid;
            places[i] = new(solids[i].Center.X, solids[i].Center.Z);
            largest = Math.Max(largest, solids[i].Reach);
        }
        grid.Fill(places.AsSpan(0, colliders.Count));
        (touching, touched) = (touched, touching);
        touching.Clear();
        foreach (var trigger in triggers) Meet(trigger);
        foreach (var (trigger, other) in met)
        {
            Tell(trigger, other);
            Tell(other, trigger);
        }
        met.Clear();
    }

    void Meet(Collider trigger)
    {
        var solid = trigger.Solid;
        // Two solids can touch only if their centres are no further apart than both reaches
        // together: a trigger of reach 2 with a largest of 5 has to look 7 around. Height is left
        // to Touches.
        foreach (var row in grid.Near(new(solid.Center.X, solid.Center.Z), solid.Reach + largest))
            foreach (var i in row)
            {
                if (ReferenceEquals(colliders[i].Self, trigger.Self)) continue;
                var pair = (trigger, colliders[i]);
                // Adding comes before the look at the last step, so that a lasting touch is
                // remembered without being reported again.
                if (solid.Touches(solids[i]) && touching.Add(pair) && !touched.Contains(pair)) met.Add(pair);
            }
    }

    static void Tell(Collider collider, Collider other)
    {
        // A listener told earlier in this step may have destroyed either of them.
        if (collider.IsDestroyed || other.IsDestroyed) return;
        foreach (var component in collider.Self.Components)
        {
            try
            {
                (component as ITriggerListener)?.OnTriggerEnter(other);
            }
            catch (Exception error)
            {
                component.World.Logger.Exception(error, component);
            }
        }
    }
}
