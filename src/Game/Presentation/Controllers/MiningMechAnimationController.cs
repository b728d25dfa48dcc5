using Engine.Graphics;

namespace Game.Presentation;

/// <summary>The ground shakes under its feet.</summary>
public sealed class MiningMechAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    protected override void OnStart()
    {
        if (!Architecture.IsStandaloneServer)
            animator?.On("StompLeft", () => Stomp(-0.4f)).On("StompRight", () => Stomp(0.4f));
    }

    void Stomp(float side)
    {
        var foot = Self.ToWorld(new(side, 0, 0.15f));
        Effect.Spawn("Stomp", foot, Self.Rotation);
        Effect.Spawn("Footprint", foot with { Y = foot.Y + 0.04f }, Self.Rotation);
        Get<ImpulseSource>()?.Generate(0.06f);
    }
}
