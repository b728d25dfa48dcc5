using PoolSystem;

namespace GameCore;

/// <summary>Shows objects one after another when it leaves its pool, each with a crater below it.</summary>
public sealed class ActivateObjectsWithDelay : Scenelet, IPoolable
{
    public Template? crater;
    public List<SceneObject> objectsToActivate = [];

    /// <summary>The shortest and the longest pause, in seconds.</summary>
    public Vector2 delayRange;

    public void OnPoolSpawn() => StartRoutine(Activate());

    IEnumerator<Wait> Activate()
    {
        foreach (var target in objectsToActivate)
        {
            target.Active = true;
            if (crater.Exists())
                ObjectPooler.Instance.Spawn(crater.Name, target.Position + new Vector3(0, 0.05f, 0), default);
            yield return Wait.Seconds(World.ShowRandom.Range(delayRange.X, delayRange.Y));
        }
    }

    public void OnGoToPool()
    {
        foreach (var target in objectsToActivate) target.Active = false;
    }
}
