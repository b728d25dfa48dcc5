namespace Units;

/// <summary>For a beam that grows hotter in three stages. Without numbers of its own it has those of the tower.</summary>
public sealed class LaserTowerStatController : ServerStatController
{
    protected override void SetConfigStats()
    {
        base.SetConfigStats();
        var cards = AllCardsList.Instance;
        if ((cards?.GetStatDefinition(_unitName) ?? cards?.GetStatDefinition("LaserTower"))?.StageDamages is not { } all)
            return;
        if (CardLevel > 0 && all.Count >= 3 * CardLevel) StageDamages = all.GetRange(3 * CardLevel - 3, 3);
    }
}

/// <summary>Marks units that leave a bomb behind: their blast takes its damage from here.</summary>
public sealed class JeepStatController : ServerStatController;

/// <summary>Marks units that are a ticking part of another one.</summary>
public sealed class AbdomenStatController : ServerStatController;

public sealed class ArrowsStatController : ServerStatController
{
    protected override void OnEnabled() => Log.Info(" Arrows Object is in sight");
}
