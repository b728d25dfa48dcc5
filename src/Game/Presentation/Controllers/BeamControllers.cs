using Engine.Graphics;

namespace Game.Presentation;

/// <summary>One thick level beam, whose light dies away.</summary>
public sealed class LaserTankAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    public float duration = 0.3f;

    protected override void OnStart() =>
        (Lightning.Width, Lightning.Wander, Lightning.GlowMultiplier) = (0.16f, 0, 2.6f);

    /// <summary>It passes over the ground at its own height; only who flies is aimed at.</summary>
    protected override void Strike(BasicUnitBehaviour? target)
    {
        if (target is null) return;
        var end = target.UnitType == UnitTypes.FlyingSoldier ? target.RandomPositionToGetAttacked.Position
            : target.Self.Position with { Y = Muzzle.Position.Y };
        Strike(end, duration, fades: duration / 2);
        foreach (var place in (ReadOnlySpan<Vector3>)[Muzzle.Position, end]) Effect.Spawn(SideLight.Of(IsEnemy, "BeamRing"), place, Quaternion.Identity);
    }

    public override void OnLookAt(BasicUnitBehaviour target)
    {
        base.OnLookAt(target);
        Lightning.Reset();
    }
}

/// <summary>A long strike that ends when it turns to somebody else.</summary>
public sealed class UfoAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    protected override void Strike(BasicUnitBehaviour? target)
    {
        if (target is not null) Strike(target.RandomPositionToGetAttacked.Position, 0.8f);
    }

    public override void OnLookAt(BasicUnitBehaviour target)
    {
        Lightning.Reset();
        base.OnLookAt(target);
    }

    public override void OnIdle()
    {
        Lightning.Reset();
        base.OnIdle();
    }
}

/// <summary>A beam that stays on its target, and grows wider the longer it does.</summary>
public sealed class LaserTowerAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    const float Stretch = 0.34f; // the beam's own length is its inverse

    SceneObject? laserEndPoint;
    ParticleSystem? attackParticle;
    SceneObject? target;
    bool isIdle = true;

    protected override void AnimationStateChanged()
    {
        var state = (AnimationState)State.AnimationState;
        if (state is AnimationState.Stopped or AnimationState.Moving or AnimationState.Chasing) Rest();
        else isIdle = false;
        if (laserEndPoint.Exists() && state is AnimationState.Stage1 or AnimationState.Stage2)
            laserEndPoint!.Children[0].ScaleTo(new Vector3(state == AnimationState.Stage1 ? 1 : 1.8f) { Z = 1 }, 0.3f);
        base.AnimationStateChanged();
    }

    protected override void Fall()
    {
        Rest();
        base.Fall();
    }

    void Rest()
    {
        (isIdle, target) = (true, null);
        if (laserEndPoint.Exists()) laserEndPoint.Active = false;
        attackParticle.OrNone()?.Stop();
    }

    protected override void Strike(BasicUnitBehaviour? unit)
    {
        if (unit is null || isIdle) return;
        target = unit.RandomPositionToGetAttacked;
        if (!laserEndPoint.Exists())
        {
            Muzzle.Add(laserEndPoint = new("Beam") { new SceneObject("Light") { Beam.Renderer(1 / Stretch, IsEnemy) } });
            attackParticle = World.Spawn(EffectFiles.Trail(SideLight.Of(IsEnemy, "BeamSparks")).Self).Require<ParticleSystem>();
        }
        laserEndPoint.Active = true;
        if (!attackParticle!.IsPlaying) attackParticle.Play();
        OnUpdate();
    }

    /// <summary>The beam follows who walks away.</summary>
    protected override void OnUpdate()
    {
        if (isIdle || !laserEndPoint.Exists()) return;
        if (!target.Exists())
        {
            Rest();
            return;
        }
        var way = target.Position - Muzzle.Position;
        laserEndPoint.Rotation = Angles.Look(way);
        laserEndPoint.LocalScale = new(1, 1, Stretch * way.Length());
        attackParticle!.Self.Position = target.Position;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        attackParticle.OrNone()?.Self.Destroy();
    }
}

/// <summary>Its lightning also runs along the ground, to the feet of who is struck.</summary>
public sealed class ElectroTankAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    LightningPath? groundElectric;

    protected override void Strike(BasicUnitBehaviour? target)
    {
        base.Strike(target);
        if (target is null) return;
        if (groundElectric is null)
            Self.Add(new SceneObject("GroundElectric") { (groundElectric = new() { Width = 0.05f, Wander = 0.5f }) });
        var ground = target.Self.Position with { Y = Self.Position.Y + 0.08f };
        groundElectric.Color = SideLight.Of(IsEnemy);
        groundElectric.Strike(Self.Position with { Y = ground.Y }, ground, 0.45f);
        Effect.Spawn(SideLight.Of(IsEnemy, "GroundElectric"), ground, Quaternion.Identity);
    }
}
