using Game.Presentation;
using PoolSystem;

namespace Units;

/// <summary>
/// Lightning that leaps from enemy to enemy, never twice to the same one, and stuns whom it strikes. Server and clients
/// each find its way for themselves; where one process is both, it is found once.
/// </summary>
public sealed class UfoChainController : Scenelet
{
    const int Strikes = 9;
    const float StrikeSeconds = 0.3f, Sky = 2.5f;

    /// <summary>The longest leap, to the edge of who is struck.</summary>
    public float range;
    public StatusEffect? statusEffect;
    public LightningPath? lightning;

    /// <summary>The name of the pool of what is seen at the feet of who is struck.</summary>
    public string? particleOnHit;
    public float _stunDuration = 1;

    readonly List<NetworkEntity> chainedObjects = [];
    DamageInfo? _damageInfo;

    /// <summary>Where the bolt is seen to come from: first out of the sky, then from one body to the next.</summary>
    Vector3? lastSeen;

    public float Damage { get; private set; }
    public int TeamId { get; private set; }

    public void Prepare(float damage, int teamId, DamageType damageType,
        TagSystem.DamageSourceTypeTag? damageSourceTypeTag)
    {
        (Damage, TeamId) = (damage, teamId);
        _damageInfo = new(damage, damageType, Self, damageSourceTypeTag);
    }

    protected override void OnStart() => StartRoutine(Leap());

    IEnumerator<Wait> Leap()
    {
        for (var strikes = 0; strikes < Strikes && FindNext() is { } next; strikes++)
        {
            chainedObjects.Add(next.Entity!);
            if (Architecture.IsClient) Show(next);
            if (Architecture.IsServer) Strike(next);
            Self.MoveTo(next.Self.Position, StrikeSeconds);
            yield return Wait.Seconds(StrikeSeconds);
        }
        if (Architecture.IsServer) Network.Current.Entities.Destroy(Get<NetworkEntity>());
    }

    BasicUnitBehaviour? FindNext()
    {
        var next = Architecture.IsServer
            ? ServerUnitManager.Instance.ClosestChainEnemyUnit(Self.Position, TeamId, chainedObjects)
            : ClientUnitManager.Instance.ClosestChainEnemyUnit(Self.Position, TeamOnClient, chainedObjects);
        return next.OrNone()?.Get<BasicUnitBehaviour>() is { } unit
            && ServerUnitManager.GroundDistance(Self, unit.Self) - unit.Radius <= range ? unit : null;
    }

    int TeamOnClient => ((IUnitState)Self.Require<NetworkEntity>().State).Team;

    void Show(BasicUnitBehaviour unit)
    {
        var body = unit.RandomPositionToGetAttacked.Position;
        var isEnemy = TeamOnClient != Architecture.ConnectionID;
        if (lightning.Exists())
        {
            lightning.Color = SideLight.Of(isEnemy);
            lightning.Strike(lastSeen ?? Self.Position + new Vector3(0, Sky, 0), body, StrikeSeconds);
        }
        lastSeen = body;
        if (particleOnHit is not null)
            ObjectPooler.Instance.Spawn(SideLight.Of(isEnemy, particleOnHit), unit.Self.Position with { Y = 0.08f }, Quaternion.Identity);
        if (statusEffect.Exists()) unit.ApplyStatusVisual(statusEffect, _stunDuration);
        unit.Get<IAnimationController>()?.OnIdle();
    }

    void Strike(BasicUnitBehaviour unit)
    {
        unit.TakeDamage(_damageInfo!, false);
        if (unit.Get<AgentMovementModule>() is not null) unit.Stun(_stunDuration);
    }
}
