namespace Units;

/// <summary>Has units on clients show what the server says that they do.</summary>
public sealed class GlobalEntityEventListener : GlobalEventListener
{
    public override void OnEvent(SpawnProjectile evnt)
    {
        if (Find(evnt.ShooterId, evnt.TargetId) is not var (shooter, target)) return;
        shooter.CheckSetup();
        shooter.OnAttackNormal(target);
    }

    public override void OnEvent(LookAtTargetEvent evnt)
    {
        if (Find(evnt.Self, evnt.Target) is not var (unit, target)) return;
        unit.CheckSetup();
        unit.OnLookAt(target);
    }

    /// <summary>Nothing when one of the two is not known here any more.</summary>
    static (IAnimationController, BasicUnitBehaviour)? Find(NetworkId who, NetworkId whom)
    {
        if (Architecture.IsStandaloneServer) return null;
        var entities = Network.Current.Entities;
        return entities.Find(whom).OrNone()?.Get<BasicUnitBehaviour>() is { } target
            && entities.Find(who).OrNone()?.Get<IAnimationController>() is { } unit ? (unit, target) : null;
    }
}
