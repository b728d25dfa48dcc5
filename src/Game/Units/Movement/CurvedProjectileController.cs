/*
 * Flies a shot along a parabola in fixed steps and lands it once. CurvedProjectileSpawner arms the
 * server's shot with SetupProjectile, while SetupVisualProjectile arms one that is only seen; both
 * start the flight through Fly. The end comes from the clock in OnFixedStep or from a touch in
 * OnTriggerEnter, and both lead to ProjectileReachTarget, where _isMoving lets only the first
 * through. If the target vanishes on the way, the shot ends without a hit.
 */
using Engine.Physics;
using Engine.Sound;

namespace Units.ActionSystemRelativeScripts;

/// <summary>
/// A shot that flies in an arc, bends after its target, and lands after a fixed time, or when it touches him.
/// </summary>
public sealed class CurvedProjectileController : UnitProjectile, ITriggerListener
{
    const float SecondsAfterHit = 2;

    /// <summary>What is seen to fly; it goes when it has hit.</summary>
    public SceneObject? projectileModel;
    public UnitAudioProfile? audioProfile;
    public AudioSource? audioSource;

    SceneObject? _targetAttackPosition;
    Vector3 _startPos, _previousPos;
    float _travelTime, _height, _timeCounter;

    public void SetupProjectile(BasicUnitBehaviour target, DamageInfo damage, float time, float height,
        bool dealsAreaDamage, float areaDamageRange, SceneObject targetAttackPosition, BasicUnitBehaviour bub)
    {
        Carry(damage, target, dealsAreaDamage, areaDamageRange, bub);
        Fly(targetAttackPosition, time, height);
    }

    public void SetupVisualProjectile(BasicUnitBehaviour target, SceneObject targetAttackPosition,
        string? onHitParticlePrefab, float time, float height, bool useCustomHitParticleScale,
        Vector3 customHitParticleScale)
    {
        Show(target, onHitParticlePrefab, useCustomHitParticleScale ? customHitParticleScale : null);
        Fly(targetAttackPosition, time, height);
    }

    /// <summary>
    /// Resets the whole flight, because a shot from ShotPool still holds the values of its last
    /// one. A default _previousPos means that there is no direction yet, so the first step does not
    /// turn the shot.
    /// </summary>
    void Fly(SceneObject to, float time, float height)
    {
        (_targetAttackPosition, _travelTime, _height) = (to, time, height);
        (_timeCounter, _startPos, _previousPos) = (0, Self.Position, default);
    }

    protected override void OnFixedStep()
    {
        if (!_isMoving) return;
        if (!_target.Exists())
        {
            End();
            return;
        }
        _timeCounter += Clock.FixedStep;
        // Read anew at each step, which is what bends the arc; if the aim point is gone, the
        // target's own position serves.
        var aim = (_targetAttackPosition.OrNone() ?? _target.Self).Position;
        // A travel time of zero or less counts as fully flown, which avoids a division by zero and
        // lands the shot in its first step.
        var part = _travelTime > 0 ? _timeCounter / _travelTime : 1;
        var place = Extensions.SampleParabola(_startPos, aim, _height, part);
        Self.Position = place;
        if (_previousPos != default) Self.Forward = place - _previousPos;
        _previousPos = place;
        // Summed float steps can fall just short of the travel time: fifty steps of 0.02 may give
        // slightly less than 1. The small allowance saves a needless extra step.
        if (_timeCounter >= _travelTime - 1e-4f) ProjectileReachTarget();
    }

    /// <summary>Hits, once.</summary>
    public void ProjectileReachTarget()
    {
        if (!_isMoving) return;
        _isMoving = false;
        if (_isVisual) ShowHit((_targetAttackPosition.OrNone() ?? _target!.Self).Position);
        else DealDamage();
        LetGoOfTrail(SecondsAfterHit);
        PlayHitSound();
        if (projectileModel.Exists())
        {
            projectileModel.Destroy();
            // Without its model the shot cannot be fired again, so it is destroyed instead of
            // going back to ShotPool. _target stays set, which lets OnTriggerEnter fasten the
            // remains to him.
            Self.DestroyAfter(SecondsAfterHit);
        }
        else End();
    }

    public void PlayHitSound()
    {
        if (Architecture.IsStandaloneServer || !audioProfile.Exists() || !audioSource.Exists()) return;
        // Sounds that are not loaded drop out here; if none is left, the hit is silent.
        var clips = audioProfile.primaryAttackHitSounds
            .Select(sound => AddressableManager.LoadedAudioClips.GetValueOrDefault(sound))
            .Where(clip => clip.Exists()).ToList();
        if (clips.Count > 0) audioSource.PlayOnce(World.ShowRandom.Pick(clips));
    }

    /// <summary>Only the target itself stops it, none of its parts.</summary>
    void ITriggerListener.OnTriggerEnter(Collider other)
    {
        if (!_isMoving || !_target.Exists() || !ReferenceEquals(other.Self, _target.Self)) return;
        ProjectileReachTarget();
        if (!_target.Exists()) return; // it has ended
        Self.SetParent(_target.Self);
        Self.PunchScale(Self.LocalScale * 0.1f, 0.2f);
    }
}

/// <summary>The muzzle of a unit that lobs its shots.</summary>
public sealed class CurvedProjectileSpawner : Scenelet
{
    public SceneObject? firePosition;

    Load load;

    public void SummonProjectile(Template arrowPrefab, BasicUnitBehaviour target, float arrowHeight, float arrowTime,
        float arrowDamage, bool dealsAreaDamage, float areaDamageRange, SceneObject targetAttackPosition,
        NetworkId shooterId, BasicUnitBehaviour bub)
    {
        var muzzle = firePosition.OrNone() ?? Self;
        ShotPool.Fire(arrowPrefab, muzzle.Position, muzzle.Rotation).Require<CurvedProjectileController>().SetupProjectile(
            target, load.Of(arrowDamage, bub), arrowTime, arrowHeight,
            dealsAreaDamage, areaDamageRange, targetAttackPosition, bub);
        SpawnProjectile.Post(target.Entity?.Id ?? default, shooterId);
    }
}
