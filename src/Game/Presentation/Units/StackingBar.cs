namespace Game.Presentation;

/// <summary>Keeps a bar off those below it on the screen: in a crowd they stand one above the other.</summary>
public sealed class StackingBar : Scenelet
{
    const float Swiftness = 12; // how much of its way it goes in a second

    /// <summary>In the units of the field.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>What is hidden while there is nothing to tell.</summary>
    public required SceneObject Bar { get; init; }

    Vector2 place;
    float wanted, lift;

    protected override void OnEnabled() => World.Slot<Stack>().Bars.Add(this);
    protected override void OnDisabled() => World.Slot<Stack>().Bars.Remove(this);
    protected override void OnLateUpdate() => World.Slot<Stack>().Arrange(World.Time);

    /// <summary>All bars of the field, the lowest first.</summary>
    sealed class Stack
    {
        public readonly List<StackingBar> Bars = [];
        readonly List<StackingBar> seen = [];
        long frame = -1;

        /// <summary>Once a frame.</summary>
        public void Arrange(Clock time)
        {
            if (frame == time.Frame) return;
            frame = time.Frame;
            seen.Clear();
            foreach (var bar in Bars)
                if (bar.Bar.Active) Insert(bar);
            for (var i = 0; i < seen.Count; i++)
            {
                var bar = seen[i];
                bar.wanted = 0;
                for (var below = 0; below < i; below++) bar.KeepOff(seen[below]);
                var lift = bar.lift + (bar.wanted - bar.lift) * Math.Min(1, time.Delta * Swiftness);
                if (Math.Abs(lift - bar.lift) < 1e-4f) continue;
                bar.lift = lift;
                bar.Self.LocalPosition = new(0, lift, 0);
            }
        }

        void Insert(StackingBar bar)
        {
            bar.FindPlace();
            var at = seen.Count;
            while (at > 0 && seen[at - 1].place.Y > bar.place.Y) at--;
            seen.Insert(at, bar);
        }
    }

    /// <summary>Where it would stand alone, along the screen.</summary>
    void FindPlace()
    {
        var (at, turn) = (Self.Parent!.Position, Self.Parent.Rotation);
        place = new(Vector3.Dot(at, Vector3.Transform(Vector3.UnitX, turn)), Vector3.Dot(at, Vector3.Transform(Vector3.UnitY, turn)));
    }

    void KeepOff(StackingBar other)
    {
        var above = other.place.Y + other.wanted + other.Size.Y;
        if (Math.Abs(place.X - other.place.X) < (Size.X + other.Size.X) / 2 && Math.Abs(place.Y + wanted - above + other.Size.Y) < Size.Y)
            wanted = above - place.Y;
    }
}
