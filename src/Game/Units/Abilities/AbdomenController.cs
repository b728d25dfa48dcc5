using PoolSystem;
using TagSystem;

namespace Units;

/// <summary>A part of a unit that ticks, and at last explodes and throws everybody about it away.</summary>
public sealed class AbdomenController : Scenelet
{
    const float Radius = 5, Push = 3;

    public DamageSourceTypeTag? sourceTypeTag;
    public List<DamageType> damageTypes = [];

    /// <summary>The name of the explosion's pool.</summary>
    public string? particleOnExplode;
    public float lifeTime;

    BasicUnitBehaviour _myBub = null!;
    ServerStatController? _abdomenStatController;
    float _counter;
    bool _isExploded;

    protected override void OnCreated() => _myBub = Self.Require<BasicUnitBehaviour>();

    protected override void OnStart()
    {
        _abdomenStatController = Get<ServerStatController>();
        Log.Info($"team:{_myBub.TeamId}");
    }

    protected override void OnUpdate()
    {
        _counter += World.Time.Delta;
        if (_isExploded || _counter < lifeTime || _myBub.IsDead) return;
        _isExploded = true;
        var place = Self.Position;
        if (Architecture.IsClient && ClientUnitManager.InstanceExists) ExplodeOnClient(place);
        if (Architecture.IsServer) ExplodeOnServer(place);
    }

    /// <summary>The server's clock may be a little ahead: then it ends before its time is up here.</summary>
    protected override void OnDestroyed()
    {
        if (_isExploded || _myBub.TeamId == 0 || Self.Scene is { IsUnloading: true } || !Network.Current.IsRunning) return;
        if (Architecture.IsServer || !ClientUnitManager.InstanceExists || _myBub.State.CurrentHp <= 0) return;
        _isExploded = true;
        ExplodeOnClient(Self.Position);
    }

    void ExplodeOnServer(Vector3 place)
    {
        var team = _myBub.State.Team;
        foreach (var unit in ServerUnitManager.Instance.EnemiesInRange(place, team, Radius))
        {
            var damage = _abdomenStatController?.GetCorrectDamage(unit) ?? 0;
            var way = (unit.Self.Position - place) with { Y = 0 };
            if (way.Length() > 1e-5f)
                unit.Get<AgentMovementModule>()?.WarpAgent(unit.Self.Position + Vector3.Normalize(way) * Push);
            unit.TakeDamage(new(damage, damageTypes, Self, sourceTypeTag), false);
        }
        ObjectiveTargetManager.Instance.AllUnits.Remove(_myBub);
        ServerUnitManager.Instance.UnRegisterUnitWithTeam(_myBub.Entity!, team);
        Network.Current.Entities.Destroy(_myBub.Entity);
    }

    void ExplodeOnClient(Vector3 place)
    {
        ClientUnitManager.Instance.UnRegisterUnitWithTeam(_myBub, _myBub.TeamId);
        if (particleOnExplode is not null) ObjectPooler.Instance.Spawn(particleOnExplode, place, Quaternion.Identity);
    }
}
