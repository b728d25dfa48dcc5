namespace Engine.Navigation;

/// <summary>
/// Moves all agents in each step: everybody steers past those in front who are in the way, takes a step, and is then
/// pushed out of whom he stepped on. Who stands or is heavy gives way less. Same start, same crowd.
/// </summary>
sealed class Crowd(Navigation navigation)
{
    const float Foresight = 1.5f, LargestRadius = 1.5f, HeldShare = 0.15f, Squeeze = 0.6f;

    struct Body
    {
        public Vector2 Place, Wish, Velocity;
        public float Radius, OwnRadius, Yield, Distance;
        public int Areas, Meets; // where it walks, and where others have to mind it
        public bool IsWalking;
    }

    readonly List<NavigationAgent> agents = [];
    readonly PlaneGrid grid = new();
    Body[] bodies = [];
    Vector2[] places = [];

    public void Add(NavigationAgent agent) => agents.Add(agent);
    public void Remove(NavigationAgent agent) => agents.Remove(agent);

    public void Step()
    {
        if (agents.Count == 0) return;
        navigation.Refresh();
        if (bodies.Length < agents.Count)
            (bodies, places) = (new Body[agents.Count * 2], new Vector2[agents.Count * 2]);
        for (var i = 0; i < agents.Count; i++) Look(i);
        grid.Fill(places.AsSpan(0, agents.Count));
        for (var i = 0; i < agents.Count; i++) Steer(i);
        for (var i = 0; i < agents.Count; i++) places[i] = bodies[i].Place + bodies[i].Velocity * Clock.FixedStep;
        for (var i = 0; i < agents.Count; i++) bodies[i].Place = places[i] + Push(i);
        for (var i = 0; i < agents.Count; i++) Move(i);
    }

    void Look(int i)
    {
        var agent = agents[i];
        ref var body = ref bodies[i];
        places[i] = body.Place = NavigationMesh.Flat(agent.Self.Position);
        body.Wish = agent.Wish(out body.Distance);
        body.IsWalking = body.Wish != default;
        body.Velocity = NavigationMesh.Flat(agent.Velocity);
        (body.Radius, body.OwnRadius) = (agent.Radius, agent.OwnRadius);
        body.Areas = agent.AreaMask;
        body.Meets = agent.OwnRadius > 0 ? agent.AreaMask : 0;
        body.Yield = (1 + agent.AvoidancePriority) * (body.IsWalking ? 1 : HeldShare);
    }

    /// <summary>Turns the wish aside where somebody slower is in front, to the side on which less of him is, if there is room.</summary>
    void Steer(int i)
    {
        ref var body = ref bodies[i];
        var wish = body.Wish;
        if (body.IsWalking)
        {
            var speed = wish.Length();
            var ahead = wish / speed;
            var aside = new Vector2(ahead.Y, -ahead.X); // to the right
            var (turn, left, right) = (0f, 0f, 0f); // how far aside he would get past all of them
            foreach (var row in grid.Near(body.Place, body.Radius + Foresight + LargestRadius))
                foreach (var j in row)
                {
                    ref var other = ref bodies[j];
                    if (j == i || (other.Meets & body.Meets) == 0) continue;
                    var way = other.Place - body.Place;
                    var (front, side) = (Vector2.Dot(way, ahead), Vector2.Dot(way, aside));
                    var reach = body.Radius + other.Radius;
                    if (front <= 0 || front > reach + Foresight || MathF.Abs(side) >= reach) continue;
                    if (front > body.Distance + reach) continue; // beyond the goal
                    var closing = speed - Vector2.Dot(other.Velocity, ahead);
                    if (closing <= 0.1f * speed) continue;
                    var nearness = 1 - Math.Max(0, front - reach) / Foresight;
                    var weight = (1 - MathF.Abs(side) / reach) * nearness * Math.Min(1, closing / speed);
                    turn += side > 0 ? -weight : weight;
                    (left, right) = (Math.Min(left, side - reach), Math.Max(right, side + reach));
                }
            if (turn != 0 && !IsOnMesh(i, aside * (turn > 0 ? right : left)) && IsOnMesh(i, aside * (turn > 0 ? left : right))) turn = -turn;
            if (turn != 0) wish = AlongWalls(i, Vector2.Normalize(ahead + aside * Math.Clamp(turn * 1.5f, -1.5f, 1.5f)) * speed);
            if (body.Distance < speed * Clock.FixedStep) wish = body.Wish * (body.Distance / (speed * Clock.FixedStep));
        }
        var change = wish - body.Velocity;
        var most = agents[i].Acceleration * Clock.FixedStep;
        var isSudden = body.IsWalking && change.Length() > most;
        body.Velocity = isSudden ? body.Velocity + Vector2.Normalize(change) * most : wish;
    }

    bool IsOnMesh(int i, Vector2 way) => Confine(i, way) == bodies[i].Place + way;

    /// <summary>Where on the mesh he would be after going some way.</summary>
    Vector2 Confine(int i, Vector2 way)
    {
        var (agent, piece) = (agents[i], agents[i].Piece);
        return navigation.Mesh.Confine(bodies[i].Place + way, agent.Self.Position.Y - agent.BaseOffset, bodies[i].Areas, ref piece);
    }

    /// <summary>Who makes room for others doesn't lean against the wall beside him, or he would creep along it.</summary>
    Vector2 AlongWalls(int i, Vector2 wish)
    {
        ref var body = ref bodies[i];
        var on = Confine(i, wish * Clock.FixedStep);
        if (on == body.Place + wish * Clock.FixedStep) return wish;
        var free = on - body.Place;
        if (Vector2.Dot(free, body.Wish) > 1e-5f) return Vector2.Normalize(free) * wish.Length();
        return wish == body.Wish ? wish : AlongWalls(i, body.Wish); // rather through the others than back
    }

    Vector2 Push(int i)
    {
        ref var body = ref bodies[i];
        var push = Vector2.Zero;
        foreach (var row in grid.Near(body.Place, body.OwnRadius + LargestRadius))
            foreach (var j in row)
            {
                ref var other = ref bodies[j];
                if (j == i || (other.Meets & body.Meets) == 0) continue;
                var way = places[i] - places[j];
                // Who makes himself thin may squeeze past others on his way, but not stand in them.
                var least = (body.IsWalking || other.IsWalking ? Squeeze : 1) * (body.OwnRadius + other.OwnRadius);
                var reach = Math.Max(body.Radius + other.Radius, least);
                var distance = way.Length();
                if (distance >= reach) continue;
                if (distance < 1e-4f) (way, distance) = (Apart(i, j), 1);
                var share = body.Yield / (body.Yield + other.Yield);
                push += way / distance * (Math.Max(0, reach - distance) * share);
            }
        // Softly, or a crowd would tremble; never faster than one can follow with the eye.
        push *= 0.3f;
        var length = push.Length();
        return length > 0.08f ? push * (0.08f / length) : push;
    }

    /// <summary>Two in one spot part in opposite ways.</summary>
    static Vector2 Apart(int i, int j)
    {
        var (sin, cos) = MathF.SinCos(Math.Min(i, j) * 2.4f);
        return i < j ? new(cos, sin) : new(-cos, -sin);
    }

    void Move(int i)
    {
        var agent = agents[i];
        ref var body = ref bodies[i];
        if (agent.IsOnOffMeshLink) return;
        var was = agent.Self.Position;
        var piece = agent.Piece;
        var on = navigation.Mesh.Confine(body.Place, was.Y - agent.BaseOffset, body.Areas, ref piece);
        agent.Piece = piece;
        if (piece < 0) return;
        var back = on - body.Place;
        // thrown off the mesh: it walks back
        if (back.Length() > 0.2f) on = body.Place + Vector2.Normalize(back) * 0.2f;
        agent.Velocity = new(body.Velocity.X, 0, body.Velocity.Y);
        var place = new Vector3(on.X, navigation.Mesh.HeightOf(piece) + agent.BaseOffset, on.Y);
        if (place != was) agent.Self.Position = place;
        if (body.IsWalking && agent.AngularSpeed > 0 && body.Velocity.LengthSquared() > 0.01f)
            Turn(agent, body.Velocity);
    }

    static void Turn(NavigationAgent agent, Vector2 way)
    {
        var yaw = Angles.Of(agent.Self.Rotation).Y;
        var turn = Angles.Difference(yaw, MathF.Atan2(way.X, way.Y) * (180 / MathF.PI));
        if (MathF.Abs(turn) < 0.5f) return;
        var most = agent.AngularSpeed * Clock.FixedStep;
        agent.Self.Rotation = Angles.Yaw(yaw + Math.Clamp(turn, -most, most));
    }
}
