using Game.Presentation;

namespace GameCore.Multiplayer;

/// <summary>Shows a blow where it lands, when the weapon gets there.</summary>
public sealed class MeleeHitEffectSpawner : Scenelet
{
    public float delay;

    /// <summary>The name of the effect.</summary>
    public string hitEffectPrefab = "";

    /// <summary>0 keeps the effect's own size.</summary>
    public float scale;
    public bool reverseRotation;

    /// <summary>Whom it hits is pushed away farther.</summary>
    public bool isHeavy;

    public void SpawnHitEffect(BasicUnitBehaviour? target)
    {
        if (!target.Exists()) return;
        target.AwaitBlow(delay);
        StartRoutine(SpawnDelayedHitEffect(target, target.RandomHitEffectSpawnPosition));
    }

    IEnumerator<Wait> SpawnDelayedHitEffect(BasicUnitBehaviour target, SceneObject targetUnitPos)
    {
        yield return Wait.Seconds(delay);
        if (!targetUnitPos.Exists()) yield break;
        target.FeelBlow(Self.Position, isHeavy);
        if (Effect.Spawn(hitEffectPrefab, targetUnitPos.Position, Quaternion.Identity) is not { } hit) yield break;
        if (scale != 0) hit.LocalScale = new(scale);
        hit.Forward = reverseRotation ? -Self.Forward : Self.Forward;
    }
}
