using Engine.Physics;

namespace WeaponSystem;

/// <summary>A bullet that finds its target as it is fired, and hits it when it has come by.</summary>
public class DirectHit : Ammunition
{
    protected RayHit RcHit;
    protected bool HasTarget = true;
    float lastFrameDistanceToTarget = float.PositiveInfinity;

    public override void GoLive()
    {
        base.GoLive();
        lastFrameDistanceToTarget = float.PositiveInfinity;
        DoRaycastAndPickTarget();
    }

    protected virtual void DoRaycastAndPickTarget()
    {
        HasTarget = Physics.Current.RayCast(new(Self.Position, Self.Forward), maxRange, Layers, out RcHit);
        if (HasTarget) Aim();
    }

    protected void Aim()
    {
        HitPoint = RcHit.Point;
        Self.LocalRotation = Angles.Look(HitPoint - Self.Position);
    }

    protected override void OnFixedStep()
    {
        if (IsCollided) return;
        Advance(velocity * Clock.FixedStep);
        CheckCollision();
    }

    protected virtual void CheckCollision()
    {
        if (!HasTarget || IsCollided) return;
        var distance = Vector3.Distance(Self.Position, HitPoint);
        if (distance > lastFrameDistanceToTarget) DoCollision();
        lastFrameDistanceToTarget = distance;
    }

    void DoCollision()
    {
        IsCollided = true;
        Self.Position = HitPoint;
        if (!RcHit.Collider.IsDestroyed)
        {
            CheckDamageableTarget(RcHit.Collider);
            ShowEffect(RcHit.Collider);
        }
        DestroyBullet();
    }
}

/// <summary>The machine gun's: it spins, and draws a line behind it.</summary>
public class FiftyCaliber : DirectHit
{
    public Animator? animator;
    public Engine.Graphics.ParticleSystem? trail;

    public override void GoLive()
    {
        base.GoLive();
        animator ??= Get<Animator>();
        trail ??= Self.GetBelow<Engine.Graphics.ParticleSystem>();
        animator.OrNone()?.SetBool("AmmoMoving", true);
    }

    protected override void DestroyBullet()
    {
        animator.OrNone()?.SetBool("AmmoMoving", false);
        base.DestroyBullet();
    }

    public override void OnGoToPool()
    {
        trail.OrNone()?.Clear();
        Self.LocalScale = Vector3.One;
        base.OnGoToPool();
    }
}
