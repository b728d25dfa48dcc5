using CameraSystem;
using Engine.Graphics;
using Engine.Physics;
using Engine.Sound;
using Game.Presentation;
using PoolSystem;

namespace WeaponSystem;

/// <summary>
/// A bullet: it flies on from where it was let go, hurts the first thing on its way and goes back to its pool. It looks
/// along the way that it has gone since the last frame, so that nothing is too thin for it.
/// </summary>
public class Ammunition : Scenelet, IPoolable
{
    /// <summary>Units a second, and the seconds after which it is given up.</summary>
    public float velocity = 100, lifeTime = 3;

    /// <summary>How far it looks for its target.</summary>
    public float maxRange = 300;

    public Template? impactFx, impactExplosion;
    public Vector3 defaultFxSpawnMargin;
    public float explosiveAmmoRadius = 3;
    public AudioClip? explosiveAmmoSound;

    /// <summary>Degrees for each unit of spread.</summary>
    public float SpreadMultiplier = 15;

    public bool PhysicsStepMovement = true;

    protected PoolObject? poolObject;
    protected Vector3 HitPoint;
    protected Camera? MainCamera { get; private set; }
    Vector3 before;

    public Vector3 SpreadDirection { get; set; }
    public Vector3 ZeroedDirection { get; set; }
    public bool IsCollided { get; protected set; }
    public Weapon? ParentWeapon { get; set; }
    public DamageInfo DamageInfo { get; set; } = null!;
    public Action? OnAmmoDestroyed { get; set; }

    /// <summary>What a bullet can meet.</summary>
    protected static int Layers => ~Units.Layers.Mask(Units.Layers.CommandAreas);

    protected override void OnCreated() => poolObject = Get<PoolObject>();

    public virtual void GoLive()
    {
        MainCamera = CameraManager.Instance.MainCamera;
        IsCollided = false;
        CancelAll();
        Delay(lifeTime, DestroyBullet);
        Self.LocalRotation = Angles.Look(ZeroedDirection) * Angles.Rotation(SpreadMultiplier * SpreadDirection);
        before = Self.Position;
    }

    protected override void OnUpdate()
    {
        if (World.Time.Scale <= 0 || IsCollided) return;
        Advance(velocity * World.Time.Delta * GetVelocityMultiplier());
        LookBack();
    }

    protected void Advance(float way) => Self.Position += Self.Forward * way;

    /// <summary>Bullets fly as fast in slow motion.</summary>
    protected virtual float GetVelocityMultiplier() => 1 / (float)World.Time.Scale;

    /// <summary>Meets what lay on the way since the last look.</summary>
    protected void LookBack()
    {
        var way = Self.Position - before;
        var length = way.Length();
        if (length > 1e-5f
            && Physics.Current.RayCast(new(before, way / length), length, Layers, out var hit))
            Touch(hit.Collider, hit.Point);
        before = Self.Position;
    }

    void Touch(Collider other, Vector3 point)
    {
        if (IsCollided) return;
        IsCollided = true;
        Self.Position = HitPoint = point;
        CheckDamageableTarget(other);
        ShowEffect(other);
        CancelAll();
        DestroyBullet();
    }

    protected virtual void CheckDamageableTarget(Collider other)
    {
        if (other.Self.GetAbove<IDamageable>() is not { } target) return;
        var result = DealDamage(DamageInfo, target);
        if (result.DamageDealt > 0) CrosshairController.Instance.ShowHit();
    }

    protected virtual DamageResult DealDamage(DamageInfo damageInfo, IDamageable target) =>
        target.TakeDamage(damageInfo, false);

    protected virtual void ShowEffect(Collider other)
    {
        if (impactFx is { } effect) Effect.Spawn(effect.Name, Self.Position + defaultFxSpawnMargin, Quaternion.Identity);
    }

    protected virtual void DestroyBullet()
    {
        OnAmmoDestroyed?.Invoke();
        poolObject?.GoToPool();
    }

    public void DoExplosiveDamage()
    {
        var near = new List<Collider>();
        Physics.Current.Overlap(HitPoint, explosiveAmmoRadius, Layers, near);
        SetGroupKill(near.Count(other => other.Self.GetAbove<IDamageable>() is { } target
            && DealDamage(DamageInfo, target).DidDamageKillTarget));
        ShowExplosiveAmmoFX(HitPoint);
    }

    protected virtual void SetGroupKill(int groupKill) => Log.Info($"GROUP KILL : {groupKill}");

    protected virtual void ShowExplosiveAmmoFX(Vector3 position)
    {
        if (impactExplosion is { } effect) Effect.Spawn(effect.Name, position, Quaternion.Identity);
        if (explosiveAmmoSound is { } sound)
            AudioManager.Instance?.PlayAudio(sound, AudioManager.PlayMode.Single, 1, World.ShowRandom.Range(0.55f, 1), AudioManager.AudioMixerType.UISfx);
    }

    public virtual void OnGoToPool() => CancelAll();
    public virtual void OnPoolSpawn() { }
}
