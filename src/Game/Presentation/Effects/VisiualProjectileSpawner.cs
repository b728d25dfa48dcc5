using Units.ActionSystemRelativeScripts;

namespace GameCore.Multiplayer;

/// <summary>A muzzle, and the trigger that lets it recoil.</summary>
public sealed record SpawnPositionWithTriggerName(string triggerName, SceneObject spawnPosition);

/// <summary>Shots that are only seen. What they do is the server's.</summary>
public sealed class VisiualProjectileSpawner : Scenelet
{
    public enum FireMode { Catling, Single }
    public enum VelocityMode { Straight, Curved, Ground }
    public enum BulletSpawnMode { OneByOne, AllTogether }

    /// <summary>The height of the point on the ground that falling shots fly to.</summary>
    public const float GROUND_Y = 0.5f;

    public FireMode fireMode;
    public VelocityMode velocityMode;
    public float curvedHeightMultiplier = 1;

    /// <summary>The template of the shot, and the one in the colours of the enemy.</summary>
    public AssetReference? projectilePrefab, enemyProjectilePrefab;
    public float projectileSpeed = 60;
    public Animator? animator;
    public string? particleOnProjectileHit;
    public bool useCustomHitParticleScale;
    public Vector3 customHitParticleScale = Vector3.One;
    public int bulletsPerAttack = 1;

    /// <summary>From the first shot of a burst to its last.</summary>
    public float attackDurationLength;
    public BulletSpawnMode bulletSpawnMode;
    public List<SpawnPositionWithTriggerName> bulletSpawnPositions = [];

    Routine? catlingRoutine;
    int catlingSpawnPositionIndex;
    BasicUnitBehaviour? _targetUnit;
    SceneObject? _targetAttackPosition;

    public float AttackDurationLength => attackDurationLength;
    public float BulletsPerAttack => bulletsPerAttack;
    public FireMode GetFireMode => fireMode;

    public void Fire(BasicUnitBehaviour targetUnit, SceneObject targetAttackPosition)
    {
        if (Architecture.IsStandaloneServer || bulletSpawnPositions.Count == 0) return;
        (_targetUnit, _targetAttackPosition) = (targetUnit, targetAttackPosition);
        if (fireMode == FireMode.Single)
        {
            FireFrom(bulletSpawnPositions[0]);
            return;
        }
        catlingRoutine?.Stop();
        catlingRoutine = StartRoutine(SpawnCatlingBullets());
    }

    IEnumerator<Wait> SpawnCatlingBullets()
    {
        for (var i = 0; i < bulletsPerAttack && _targetUnit.Exists(); i++)
        {
            if (bulletSpawnMode == BulletSpawnMode.AllTogether) bulletSpawnPositions.ForEach(FireFrom);
            else
            {
                FireFrom(bulletSpawnPositions[catlingSpawnPositionIndex]);
                catlingSpawnPositionIndex = (catlingSpawnPositionIndex + 1) % bulletSpawnPositions.Count;
            }
            if (i + 1 < bulletsPerAttack) yield return Wait.Seconds(attackDurationLength / (bulletsPerAttack - 1));
        }
    }

    void FireFrom(SpawnPositionWithTriggerName muzzle)
    {
        var seen = Self.Require<BasicUnitBehaviour>().WearsEnemyColors ? enemyProjectilePrefab : projectilePrefab;
        if (seen?.Find<Template>() is { } template && _targetUnit.Exists())
        {
            var from = muzzle.spawnPosition.Position;
            var shot = template.Instantiate(from, Angles.Look(_targetUnit.Self.Position - from));
            SetupVisualProjectile(shot);
            LeaveBarrel(shot);
        }
        if (animator.Exists() && muzzle.triggerName.Length > 0) animator.SetTrigger(muzzle.triggerName);
    }

    /// <summary>What it draws behind itself grows on its way, instead of reaching through the unit.</summary>
    static void LeaveBarrel(SceneObject shot)
    {
        if (shot.FindInAllChildren("Body") is not { } body) return;
        var full = body.LocalScale;
        body.LocalScale = full with { Z = full.Z * 0.15f };
        body.ScaleTo(full, 0.12f, Ease.Linear);
    }

    public void SetupVisualProjectile(SceneObject newCannon)
    {
        var aim = (_targetAttackPosition.OrNone() ?? _targetUnit!.Self).Position;
        _targetUnit!.AwaitBlow(Vector3.Distance(newCannon.Position, aim) / projectileSpeed);
        if (velocityMode == VelocityMode.Curved)
        {
            var distance = Vector3.Distance(Self.Position, aim);
            newCannon.Require<CurvedProjectileController>().SetupVisualProjectile(
                _targetUnit!, _targetAttackPosition ?? _targetUnit!.Self,
                particleOnProjectileHit, distance / projectileSpeed, distance * curvedHeightMultiplier,
                useCustomHitParticleScale, customHitParticleScale);
            return;
        }
        if (velocityMode == VelocityMode.Ground) aim = Self.Position with { Y = GROUND_Y };
        newCannon.Require<CannonShot>().SetupVisiualCannon(_targetUnit!, projectileSpeed, aim, particleOnProjectileHit,
            useCustomHitParticleScale, customHitParticleScale);
    }
}
