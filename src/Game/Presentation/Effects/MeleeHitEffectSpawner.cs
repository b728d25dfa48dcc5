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

    public void SpawnHitEffect(BasicUnitBehaviour? target)
    {
        if (target.Exists()) StartRoutine(SpawnDelayedHitEffect(target.RandomHitEffectSpawnPosition));
    }

    IEnumerator<Wait> SpawnDelayedHitEffect(SceneObject targetUnitPos)
    {
        yield return Wait.Seconds(delay);
        if (!targetUnitPos.Exists()) yield break;
        if (Effect.Spawn(hitEffectPrefab, targetUnitPos.Position, Quaternion.Identity) is not { } hit) yield break;
        if (scale != 0) hit.LocalScale = new(scale);
        hit.Forward = reverseRotation ? -Self.Forward : Self.Forward;
    }
}
