using Engine.Graphics;
using Units.Brains.ActionScripts;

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

    CollisionReaction collisionReaction = null!;
    BigfistPositionsToGetAttacked bigfistPositionsToGetAttacked = null!;

    public override void Equip(SceneObject body, UnitRecord record)
    {
        var (left, right) = (new SceneObject("Left").At(new(-0.8f, 1.2f, 0)), new SceneObject("Right").At(new(0.8f, 1.2f, 0)));
        Self.Add(left);
        Self.Add(right);
        bigfistPositionsToGetAttacked = Self.Add(new BigfistPositionsToGetAttacked
        {
            attackedTransforms = [.. Unit.positionsToGetAttacked, left, right],
        });
        collisionReaction = Self.Add(new CollisionReaction
        {
            bigfistPositionsToGetAttacked = bigfistPositionsToGetAttacked,
        });
    }

    protected override void AnimationStateChanged()
    {
        var walks = (AnimationState)State.AnimationState is AnimationState.Moving or AnimationState.Chasing;
        bigfistPositionsToGetAttacked.SetAttackedTransforms(walks ? WalkingDepth : 0);
        base.AnimationStateChanged();
    }

    protected override void OnCurrentHpChange()
    {
        if (State.CurrentHp > 0 && State.CurrentHp < State.MaxHp) collisionReaction.SetBulletDamage();
        base.OnCurrentHpChange();
    }
}

/// <summary>His hammer burns when he brings it down, and freezes when he whirls about.</summary>
public sealed class VeskarTorhaldAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    ParticleSystem attackParticle1 = null!, attackParticle2 = null!;

    public override void Equip(SceneObject body, UnitRecord record)
    {
        var blade = body.FindInAllChildren("weapon")!;
        var tip = new Vector3(0, blade.Get<MeshRenderer>()?.Mesh.OrNone()?.Box.Max.Y * 0.85f ?? 1, 0);
        (attackParticle1, attackParticle2) = (Trail("FireSwing"), Trail("IceSwing"));
        animator!.On("EnableParticle1", attackParticle1.Play).On("DisableParticle1", () => attackParticle1.Stop())
            .On("EnableParticle2", attackParticle2.Play).On("DisableParticle2", () => attackParticle2.Stop());

        ParticleSystem Trail(string name)
        {
            var trail = EffectFiles.Trail(name);
            trail.PlaysAtStart = false;
            blade.Add(trail.Self.At(tip));
            return trail;
        }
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
    List<SceneObject> bombs = [];

    public override void Equip(SceneObject body, UnitRecord record) =>
        bombs = [.. Enumerable.Range(1, 4).Select(i => body.FindInAllChildren($"bomb_{i}")).OfType<SceneObject>()];

    protected override void AnimationStateChanged()
    {
        switch ((AnimationState)State.AnimationState)
        {
            case AnimationState.Attacking1:
                if (bombIndex >= 4)
                {
                    bombIndex = 0;
                    foreach (var bomb in bombs) bomb.ScaleTo(1, 0.3f);
                }
                bombIndex++;
                break;
            case AnimationState.Attacking2 when bombIndex > 0 && bombIndex <= bombs.Count:
                bombs[bombIndex - 1].LocalScale = default;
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

    public override void Equip(SceneObject body, UnitRecord record)
    {
        liquidTransform = body.FindInAllChildren("liquid");
        foreach (var action in record.Brain?.All.SelectMany(state => state.Do) ?? [])
            if (action.Object is GainEnergyActionObject) energyGainDuration = action.Duration;
    }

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
        var foot = Self.ToWorld(new(side, 0, 0.15f));
        Effect.Spawn("Stomp", foot, Self.Rotation);
        Effect.Spawn("Footprint", foot with { Y = foot.Y + 0.04f }, Self.Rotation);
        Get<ImpulseSource>()?.Generate(0.06f);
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
