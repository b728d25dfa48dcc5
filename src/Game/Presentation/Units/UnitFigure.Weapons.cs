using Units.Brains.ActionScripts;

namespace Game.Presentation;

/// <summary>What a unit is seen to shoot, and from where.</summary>
public static partial class UnitFigure
{
    static List<SceneObject> Muzzles(SceneObject body) =>
        [.. Enumerable.Range(1, 4).Select(i => body.FindInAllChildren($"muzzle_{i}")).OfType<SceneObject>()];

    /// <summary>
    /// What flies from the unit, as its brain has it: the shot, its speed, and its height if it is lobbed.
    /// </summary>
    static (string Shot, float Speed, float? Arc)? Shot(UnitRecord record, UnitLook look)
    {
        foreach (var action in record.Brain?.All.SelectMany(state => state.Do) ?? [])
            switch (action.Object)
            {
                case FireCannonActionObject cannon: return (cannon.cannonPrefab, cannon.cannonSpeed, null);
                case CurvedProjectileActionObject lob: return (lob.prefab, lob.speed, lob.heightByLengthMultiplier);
            }
        return look.Shot is null ? null : (look.Shot, look.ShotSpeed, null);
    }

    internal static bool Shoots(UnitRecord record, UnitLook look) => Shot(record, look) is not null;

    static void AddWeapons(SceneObject unit, UnitRecord record, UnitLook look, Rig rig, SceneObject body,
        UnitMoves moves, Animator animator)
    {
        if (Shot(record, look) is not var (shot, speed, arc))
        {
            unit.Add(new MeleeHitEffectSpawner
            {
                delay = RigClips.Contact, hitEffectPrefab = look.Hit ?? "BladeHit", isHeavy = record.Footprint.X > 1 || look.Hit == "HeavyHit",
            });
            return;
        }
        // Those who have a motion of their own for it need no recoil.
        var recoil = moves.Attack.Contains('!') || moves.Attacking.IndexOfAny(['!', '~']) >= 0 ? "" : "Recoil";
        unit.Add(new VisiualProjectileSpawner
        {
            projectilePrefab = World.Current.Content.Reference(SeenShot(shot, isEnemy: false)),
            enemyProjectilePrefab = World.Current.Content.Reference(SeenShot(shot, isEnemy: true)), projectileSpeed = speed,
            animator = animator,
            velocityMode = look.Drops ? VisiualProjectileSpawner.VelocityMode.Ground
                : arc is null ? VisiualProjectileSpawner.VelocityMode.Straight
                : VisiualProjectileSpawner.VelocityMode.Curved,
            curvedHeightMultiplier = arc ?? 1,
            particleOnProjectileHit = look.Hit ?? (arc is null ? "BulletHit" : "Blast"),
            fireMode = look.Bullets > 1 ? VisiualProjectileSpawner.FireMode.Catling
                : VisiualProjectileSpawner.FireMode.Single,
            bulletsPerAttack = look.Bullets, attackDurationLength = look.BurstSeconds,
            bulletSpawnPositions = [.. Muzzles(body).DefaultIfEmpty(unit.FindInAllChildren("Muzzle")!)
                .Select(muzzle => new SpawnPositionWithTriggerName(recoil, muzzle))],
        });
    }

    /// <summary>Guns on a turret turn to their target by themselves.</summary>
    static void Aim(TargetedRotationModule module, Rig rig, SceneObject body)
    {
        if (!rig.Has("turret") || body.FindInAllChildren("turret") is not { } turret) return;
        module.rotatingParts.Add(turret.Add(new AxisLimitedRotationModule { y = true, defaultSpeed = 400 }));
    }
}
