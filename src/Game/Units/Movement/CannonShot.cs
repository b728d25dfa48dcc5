/*
 * Moves straight-flying shots from muzzle to impact. CannonSpawner takes a shot from ShotPool,
 * arms it with SetupCanon and posts SpawnProjectile; a shot that is only seen is armed with
 * SetupVisiualCannon. Until one of the two has run, _isMoving is false and OnUpdate does nothing.
 * After that OnUpdate flies to the stored point and calls HitTarget, or ends the shot without a
 * hit once the target is gone.
 */
namespace Units.ActionSystemRelativeScripts;

/// <summary>A shot that flies straight to where its target stood when it was fired.</summary>
public class CannonShot : UnitProjectile
{
    public float particleDestroyDelayAfterHit = 5;
    public float speed;

    Vector3 _targetAttackPosition;

    public void SetupCanon(DamageInfo damageInfo, float speed, BasicUnitBehaviour? target, bool dealsAreaDamage,
        float areaDamageRadius, BasicUnitBehaviour bub)
    {
        if (!target.Exists()) return;
        Carry(damageInfo, target, dealsAreaDamage, areaDamageRadius, bub);
        (this.speed, _targetAttackPosition) = (speed, target.Self.Position);
    }

    public void SetupVisiualCannon(BasicUnitBehaviour target, float speed, Vector3 targetAttackPosition,
        string? onHitParticlePrefab, bool useCustomHitScale, Vector3 customHitScale)
    {
        Show(target, onHitParticlePrefab, useCustomHitScale ? customHitScale : null);
        (this.speed, _targetAttackPosition) = (speed, targetAttackPosition);
        Self.LookAt(targetAttackPosition);
    }

    protected override void OnUpdate()
    {
        if (!_isMoving) return;
        if (!_target.Exists())
        {
            End();
            return;
        }
        // Hitting when less than one step is left avoids overshooting: at speed 10 and a 0.02 s
        // frame a step is 0.2, so from 0.15 away it hits, from 0.5 it flies on.
        var (way, step) = (_targetAttackPosition - Self.Position, speed * World.Time.Delta);
        if (way.Length() < step) HitTarget();
        else if (step > 0) Self.Position += Vector3.Normalize(way) * step;
    }

    public virtual void HitTarget()
    {
        _isMoving = false;
        Self.Position = _targetAttackPosition;
        // Area damage reads the shooter's team, so it is left out once he is gone; a single hit
        // needs only the target.
        if (_isVisual) ShowHit(_targetAttackPosition);
        else if (_bub.Exists() || !DealsAreaDamage) DealDamage();
        LetGoOfTrail(particleDestroyDelayAfterHit);
        End();
    }
}

/// <summary>A shot out of which somebody climbs.</summary>
public sealed class CannonSpawnShoot : CannonShot
{
    /// <summary>The name of the unit's template.</summary>
    public required string spawnOnHit;

    public override void HitTarget()
    {
        // End clears _bub inside the base call, so the shooter has to be kept first.
        var shooter = _bub;
        base.HitTarget();
        if (!_isVisual) ServerUnitManager.Instance.SummonUnit(UnitTemplates.IdOf(spawnOnHit), Self.Position,
            Quaternion.Identity, shooter!.State.Team, shooter.UnitName);
    }
}

/// <summary>The muzzle of a unit that shoots straight.</summary>
public sealed class CannonSpawner : Scenelet
{
    public SceneObject? firePosition;

    BasicUnitBehaviour _bub = null!;
    /// <summary>
    /// Must not be readonly: Of stores the last DamageInfo in this struct, and would then store it
    /// in a copy.
    /// </summary>
    Load load;

    protected override void OnCreated() => _bub = Self.Require<BasicUnitBehaviour>();

    public void SummonCannon(float damage, float speed, BasicUnitBehaviour? target, Template cannonPrefab,
        NetworkId shooterId, bool dealsAreaDamage, float areaDamageRadius)
    {
        if (!target.Exists()) return;
        var muzzle = firePosition.OrNone() ?? Self;
        ShotPool.Fire(cannonPrefab, muzzle.Position, muzzle.Rotation).Require<CannonShot>().SetupCanon(
            load.Of(damage, _bub), speed, target, dealsAreaDamage,
            areaDamageRadius, _bub);
        SpawnProjectile.Post(target.Entity?.Id ?? default, shooterId);
    }
}
