using PoolSystem;
using TagSystem;

namespace Units;

/// <summary>A bomb on the server, its copy on clients, and how they hear of it.</summary>
public interface IBomb
{
    void SetupBombServer(string bombName, Vector3 position);
    void SetupBombClient(Vector3 position);
    void SendBombEvent(string bombName, Vector3 position);
}

/// <summary>Lies there for some seconds, then blows up. On clients the same happens without hurting anybody.</summary>
public sealed class TimedBombController : Scenelet, IBomb
{
    const float Damage = 700;

    public float bombRaduis, lifeTime;
    public Animator? animator;
    public List<UnitTypes> unitTypeFilter = [];

    /// <summary>The name of the explosion's pool.</summary>
    public string? particleOnExplode;

    Vector3 _explodeTransform;

    /// <summary>Players see the one that they get of their own.</summary>
    public void SetupBombServer(string bombName, Vector3 position)
    {
        if (animator.Exists()) animator.Self.Active = false;
        SendBombEvent(bombName, position);
    }

    public void SendBombEvent(string bombName, Vector3 position) => SpawnBomb.Post(position, bombName);

    /// <summary>Arms the bomb for whoever left it. Its fuse burns in real time.</summary>
    public void SetupTimedBomb(SceneObject spawnTransform, int teamId, List<DamageType> types,
        DamageSourceTypeTag? typeTag) =>
        StartRoutine(BlowUp(teamId, new(Damage, types, Self, typeTag)));

    IEnumerator<Wait> BlowUp(int teamId, DamageInfo damage)
    {
        yield return Wait.RealSeconds(lifeTime);
        foreach (var enemy in ServerUnitManager.Instance.EnemiesTouched(Self.Position, teamId, bombRaduis))
            if (!unitTypeFilter.Contains(enemy.UnitType)) enemy.TakeDamage(damage, false);
        Self.Destroy();
    }

    public void SetupBombClient(Vector3 position)
    {
        animator.OrNone()?.SetTrigger("Flip");
        _explodeTransform = position;
        Explode();
    }

    /// <summary>Lets the fuse burn that players see.</summary>
    public void Explode() => StartRoutine(Show());

    IEnumerator<Wait> Show()
    {
        yield return Wait.Seconds(lifeTime);
        if (particleOnExplode is not null)
            ObjectPooler.Instance.Spawn(particleOnExplode, _explodeTransform, Quaternion.Identity);
        Self.Destroy();
    }
}
