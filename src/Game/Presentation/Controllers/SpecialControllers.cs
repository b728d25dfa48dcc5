using GameArchitecture;
using Units;

namespace Game.Presentation;

/// <summary>Three volleys from its guns, then a real shot.</summary>
public sealed class WaspAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    int attacks;

    public override void OnAttackNormal(BasicUnitBehaviour target)
    {
        Face(target);
        animator?.SetTrigger("Recoil");
        if (attacks++ % 4 == 3) Shoot(target);
        else Flash(target);
    }
}

/// <summary>Its shield ripples with each blow, and while it walks one hits it further ahead.</summary>
public sealed class BigFistAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    const float WalkingDepth = 2.1f;

    protected override void AnimationStateChanged()
    {
        var walks = (AnimationState)State.AnimationState is AnimationState.Moving or AnimationState.Chasing;
        foreach (var point in Unit.positionsToGetAttacked)
            point.LocalPosition = point.LocalPosition with { Z = walks ? WalkingDepth : 0 };
        base.AnimationStateChanged();
    }

    protected override void OnCurrentHpChange()
    {
        if (State.CurrentHp > 0 && State.CurrentHp < State.MaxHp)
            Effect.Spawn("Ripple", Unit.RandomPositionToGetAttacked.Position, Quaternion.Identity);
        base.OnCurrentHpChange();
    }
}

/// <summary>It drifts towards the middle of the field as it falls.</summary>
public sealed class TriDroneAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    protected override void Fall()
    {
        base.Fall();
        if (animator?.Self.Parent.OrNone() is not { } model) return;
        var way = World.ShowRandom.Range(2f, 3f) * (Self.Position.X < 0 ? 1 : -1);
        model.MoveTo(Axis.X, model.Position.X + way, 1);
    }
}

/// <summary>Drops the four bombs below it one after the other, then takes new ones on board.</summary>
public sealed class ZeppellinBombAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    int bombIndex;
    List<SceneObject>? bombs;

    List<SceneObject> Bombs => bombs ??= [.. Enumerable.Range(1, 4)
        .Select(i => animator?.Self.FindInAllChildren($"bomb_{i}")).OfType<SceneObject>()];

    protected override void AnimationStateChanged()
    {
        switch ((AnimationState)State.AnimationState)
        {
            case AnimationState.Attacking1:
                if (bombIndex >= 4)
                {
                    bombIndex = 0;
                    foreach (var bomb in Bombs) bomb.ScaleTo(1, 0.3f);
                }
                bombIndex++;
                break;
            case AnimationState.Attacking2 when bombIndex > 0 && bombIndex <= Bombs.Count:
                Bombs[bombIndex - 1].LocalScale = default;
                break;
        }
        base.AnimationStateChanged();
    }
}

/// <summary>Its tank fills up until the next energy is ready.</summary>
public sealed class PowerGeneratorAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    public float energyGainDuration = 8.5f;
    public SceneObject? liquidTransform;
    public float energyLiquidMinPositionY = -0.35f, energyLiquidMaxPositionY;

    float _counter;

    protected override void OnUpdate()
    {
        if (!liquidTransform.Exists() || _counter >= energyGainDuration) return;
        _counter = Math.Min(_counter + World.Time.Delta, energyGainDuration);
        liquidTransform.LocalPosition = new(0,
            float.Lerp(energyLiquidMinPositionY, energyLiquidMaxPositionY, _counter / energyGainDuration), 0);
    }

    public override void OnAttackNormal(BasicUnitBehaviour target)
    {
        _counter = 0;
        base.OnAttackNormal(target);
        Effect.Spawn("Energy", Self.Position + new Vector3(0, 1.6f, 0), Quaternion.Identity);
    }
}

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
        Effect.Spawn("Footstep", Self.ToWorld(new(side, 0, 0)), Self.Rotation);
        Get<Engine.Graphics.ImpulseSource>()?.Generate(0.06f);
    }
}

/// <summary>Not all of a swarm set out at the same moment.</summary>
public sealed class SwarmAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    protected override void AnimationStateChanged()
    {
        if ((AnimationState)State.AnimationState is AnimationState.Moving or AnimationState.Chasing)
            Delay(World.ShowRandom.Range(0f, 0.3f), base.AnimationStateChanged);
        else base.AnimationStateChanged();
    }
}
