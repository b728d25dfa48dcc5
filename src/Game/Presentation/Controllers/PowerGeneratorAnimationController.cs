using Units.Brains.ActionScripts;

namespace Game.Presentation;

/// <summary>Its tank fills up until the next energy is ready.</summary>
public sealed class PowerGeneratorAnimationController(UnitMoves moves) : UnitAnimationController(moves)
{
    public float energyGainDuration = 8.5f;
    public SceneObject? liquidTransform;
    public float energyLiquidMinPositionY = -0.35f, energyLiquidMaxPositionY;

    float _counter;

    public override void Equip(SceneObject body, UnitRecord record)
    {
        liquidTransform = body.FindInAllChildren("liquid");
        foreach (var action in record.Brain?.All.SelectMany(state => state.Do) ?? [])
            if (action.Object is GainEnergyActionObject) energyGainDuration = action.Duration;
    }

    protected override void OnUpdate()
    {
        if (!liquidTransform.Exists() || _counter >= energyGainDuration) return;
        _counter = Math.Min(_counter + World.Time.Delta, energyGainDuration);
        liquidTransform.LocalPosition = new(0,
            float.Lerp(energyLiquidMinPositionY, energyLiquidMaxPositionY, _counter / energyGainDuration), 0);
    }

    public override void OnAttackNormal(BasicUnitBehaviour target)
    {
        _counter = 0;
        base.OnAttackNormal(target);
        Effect.Spawn("Energy", Self.Position + new Vector3(0, 1.6f, 0), Quaternion.Identity);
    }
}
