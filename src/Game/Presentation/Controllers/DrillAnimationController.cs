using Engine.Graphics;

namespace Game.Presentation;

/// <summary>
/// The drill comes underground: until it has dug its way nobody can hurt or aim at it, and it does nothing itself. It
/// breaks through the surface when it first attacks.
/// </summary>
public sealed class DrillAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    const double Digging = 2.6;

    List<DamageType> _damageTypesEffected = [];
    DrillVisualsOpener? drillVisualsOpener;
    bool isActivated, _isOnSurface;

    public override void Equip(SceneObject body, UnitRecord record)
    {
        drillVisualsOpener = Self.Add(new DrillVisualsOpener { visiaulsToOpen = [.. Self.GetAll<Renderer>()] });
        animator!.On(nameof(DrillVisualsOpener.OpenRenderers), drillVisualsOpener.OpenRenderers);
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        if (Architecture.IsServer)
        {
            Unit.StateBrainActive = false;
            (_damageTypesEffected, Unit.DamageTypesEffected) = (Unit.DamageTypesEffected, []);
            State.AnimationState = (int)AnimationState.StealthMoving;
            State.AddCallback(ZarnAssets.UnitState.Team, AfterTeamAssigned);
        }
        drillVisualsOpener?.CloseRenderers();
    }

    void AfterTeamAssigned() => Delay(Digging, ActivateCardOnServer);

    /// <summary>Once: a player who comes back changes the team of his units.</summary>
    public void ActivateCardOnServer()
    {
        if (isActivated || Unit.IsDead) return;
        isActivated = true;
        Unit.StateBrainActive = true;
        Unit.DamageTypesEffected = _damageTypesEffected;
        ServerUnitManager.Instance.RegisterUnitWithTeam(Entity!, State.Team);
        ObjectiveTargetManager.Instance.AllUnits.Add(Unit);
    }

    protected override void AnimationStateChanged()
    {
        if (!_isOnSurface && (AnimationState)State.AnimationState is AnimationState.Attacking1 or AnimationState.Attacking2)
        {
            _isOnSurface = true;
            animator?.Play("Spawning");
            Effect.Spawn("Surfacing", Self.Position with { Y = 0.05f }, Quaternion.Identity);
        }
        base.AnimationStateChanged();
    }

    /// <summary>A heap of earth wanders where it digs.</summary>
    protected override void OnStart()
    {
        if (!Architecture.IsStandaloneServer) StartRoutine(Dig());
    }

    IEnumerator<Wait> Dig()
    {
        while (!_isOnSurface)
        {
            Effect.Spawn("Digging", Self.Position with { Y = 0.05f }, Quaternion.Identity);
            yield return Wait.Seconds(0.2);
        }
    }
}
