using Engine.Graphics;
using Engine.Interface;

namespace Units;

/// <summary>A cube that developers drive about to try the network: with one finger, or two and the keys.</summary>
public sealed class CubeBehavior : EntityEventListener<IUnitState>
{
    const float Speed = 4, LeastSwipe = 1000;

    Vector2 touchStart;
    Vector3 touchMoveDir;

    public Renderer? Renderer { get; private set; }

    protected override void OnAttached()
    {
        Renderer = Get<Renderer>();
        State.Transform.Bind(Self);
        if (Entity is not { IsOwner: true }) return;
        if (FollowOwner.Instance is { } follower) follower.FollowTarget = Self;
        State.Team = Architecture.ConnectionID;
        if (World.Options.IsHeadless) return;
        World.Spawn(Elements.Sheet("Label", 1, Widgets.Label("Two fingers, and W A S D", 40, Letters.Outlined).Pin(new(0.5f, 1), 0, -140)));
    }

    protected override void OnUpdate()
    {
        if (Entity is not { IsOwner: true } || Input.Current.Touches is not [var touch]) return;
        if (touch.Phase == TouchPhase.Began) touchStart = touch.Position;
        var swipe = touch.Phase is TouchPhase.Moved or TouchPhase.Stationary ? touch.Position - touchStart : default;
        touchMoveDir = swipe.LengthSquared() > LeastSwipe ? new(swipe.X, 0, swipe.Y) : default;
    }

    protected override void OnSimulateOwner()
    {
        if (Input.Current.Touches.Count < 2) return;
        var way = touchMoveDir + new Vector3(Held(KeyCode.D) - Held(KeyCode.A), 0, Held(KeyCode.W) - Held(KeyCode.S));
        if (way.LengthSquared() >= 1e-10f) Self.Position += Vector3.Normalize(way) * (Speed * Network.TickSeconds);
    }

    static int Held(KeyCode key) => Input.Current.IsHeld(key) ? 1 : 0;
}
