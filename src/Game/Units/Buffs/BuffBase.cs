using PoolSystem;

namespace Buffs;

/// <summary>What buffs share. Circles are given by their diameter.</summary>
public abstract class BuffBase : Scenelet, IBuff
{
    /// <summary>The name of the pool of what is seen on the ground.</summary>
    public string? buffParticle;
    public StatusEffect? appliedStatusEffect;
    public float circleRadius;

    protected ServerStatController Stats => Self.Require<ServerStatController>();

    protected override void OnStart() => Get<UnitSoundModule>()?.PlayCast();

    /// <summary>Takes over the numbers of the card, before the first of them is needed.</summary>
    public virtual void SetupBuffStats() { }
    public abstract void SetupBuffServer(string cardName, int team, Vector3 position);
    public abstract void SetupBuffClient(int team, Vector3 position);

    public virtual void SendBuffEvent(string cardName, int team, Vector3 position) =>
        ApplyBuff.Post(cardName, team, position);

    protected List<BasicUnitBehaviour> Allies(Vector3 position, int team) =>
        ServerUnitManager.Instance.AlliesInRange(position, team, circleRadius / 2);

    /// <summary>Does something at once and again after each interval, and ends the buff then.</summary>
    protected void Repeat(Func<int, bool> goesOn, float interval, System.Action apply)
    {
        StartRoutine(Steps());

        IEnumerator<Wait> Steps()
        {
            for (var i = 0; goesOn(i); i++)
            {
                apply();
                yield return Wait.Seconds(interval);
            }
            Self.Destroy();
        }
    }

    protected void ShowArea(Vector3 position)
    {
        if (buffParticle is not null
            && ObjectPooler.Instance.Spawn(buffParticle, position, Quaternion.Identity) is { } area)
            area.LocalScale = new(circleRadius);
    }

    protected void ShowStatus(IEnumerable<BasicUnitBehaviour> units, float seconds)
    {
        if (!appliedStatusEffect.Exists()) return;
        foreach (var unit in units) unit.ApplyStatusVisual(appliedStatusEffect, seconds);
    }
}
