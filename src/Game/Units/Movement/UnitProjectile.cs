using Engine.Graphics;
using PoolSystem;

namespace Units.ActionSystemRelativeScripts;

/// <summary>What a muzzle has last fired: the next shot mostly carries the same.</summary>
struct Load
{
    DamageInfo? last;

    public DamageInfo Of(float damage, BasicUnitBehaviour shooter) => last?.Damage == damage ? last
        : last = new(damage, shooter.DamageTypes, shooter.Self, shooter.DamageSourceTypeTag);
}

/// <summary>
/// Something that flies to a target. On the server it carries the damage; on clients the same thing is only seen.
/// </summary>
public abstract class UnitProjectile : Scenelet
{
    /// <summary>The trail, which outlives the shot.</summary>
    public ParticleSystem? particleSystem;

    protected BasicUnitBehaviour? _target, _bub;
    protected DamageInfo? _damageInfo;
    protected bool _isVisual, _isMoving;

    string? _onHitParticlePrefab;
    Vector3? _customHitScale;
    protected bool DealsAreaDamage { get; private set; }
    float _areaDamageRadius;

    protected void Carry(DamageInfo damage, BasicUnitBehaviour target, bool dealsAreaDamage, float areaDamageRadius,
        BasicUnitBehaviour bub)
    {
        (_damageInfo, _target, _bub) = (damage, target, bub);
        (DealsAreaDamage, _areaDamageRadius, _isMoving) = (dealsAreaDamage, areaDamageRadius, true);
    }

    protected void Show(BasicUnitBehaviour target, string? onHitParticlePrefab, Vector3? customHitScale)
    {
        (_target, _onHitParticlePrefab, _customHitScale) = (target, onHitParticlePrefab, customHitScale);
        (_isVisual, _isMoving) = (true, true);
    }

    /// <summary>Hurts the target, or all enemies of the shooter about it.</summary>
    protected void DealDamage()
    {
        if (!DealsAreaDamage)
        {
            _target!.TakeDamage(_damageInfo!, false);
            return;
        }
        foreach (var enemy in ServerUnitManager.Instance.EnemiesInRange(_target!.Self.Position, _bub!.State.Team,
            _areaDamageRadius)) enemy.TakeDamage(_damageInfo!, false);
    }

    /// <summary>Takes the shot off the field.</summary>
    protected void End()
    {
        _isMoving = false;
        (_target, _bub) = (null, null);
        if (_isVisual) Self.Destroy();
        else ShotPool.Rest(Self);
    }

    protected void ShowHit(Vector3 point)
    {
        if (_target.Exists()) _target.FeelBlow(point - Self.Forward, isHeavy: false);
        if (_onHitParticlePrefab is null) return;
        if (ObjectPooler.Instance.Spawn(_onHitParticlePrefab, point, Quaternion.Identity) is not { } hit) return;
        if (_customHitScale is { } scale) hit.LocalScale = scale;
        if (_target.Exists()) hit.LookAt(_target.Self.Position);
    }

    /// <summary>Leaves the trail in the air to fade by itself.</summary>
    protected void LetGoOfTrail(float seconds)
    {
        if (!particleSystem.Exists()) return;
        particleSystem.Self.SetParent(null);
        foreach (var part in particleSystem.Self.GetAll<ParticleSystem>()) part.Stop();
        particleSystem.Self.DestroyAfter(seconds);
    }
}
