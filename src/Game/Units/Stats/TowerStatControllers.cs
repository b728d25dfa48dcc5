using GameCore.Tutorial;

namespace Units;

/// <summary>
/// A tower has its numbers from its owner's towers. A bot has none of its own: it plays with those of the human against
/// whom it plays, at the level of its profile.
/// </summary>
public abstract class TowerStatController(TowerType towerType) : ServerStatController
{
    const float TutorialShare = 0.5f;

    TowerStats? stats;
    TowerDto? record;

    /// <summary>Else it is a card like others.</summary>
    protected virtual bool IsOwnersTower => true;

    /// <summary>Whether a bot's profile decides about the level, and the tutorial about the health.</summary>
    protected virtual bool IsObjective => true;

    protected int BotTowerAndBaseLevel => ServerPlayerManager.Instance?.CurrentBotProfile?.BotTowerAndBaseLevel ?? 1;

    public override void SetupStatController(int teamID, string? unitName)
    {
        if (!IsOwnersTower)
        {
            base.SetupStatController(teamID, unitName);
            return;
        }
        Team = teamID;
        var players = ServerPlayerManager.Instance;
        var owner = players?.GetUserInfoByConnectionID(Team);
        var isBot = owner is null && players?.GetPlayerInfoByConnectionId(Team) is { IsBot: true };
        var inventory = (isBot ? players!.serverUserInfos.Find(user => user.ConnectionId != Team) : owner)?.Inventory;
        record = inventory?.GetTowerDto(towerType);
        stats = isBot ? inventory?.GetTowerStats(towerType, BotTowerAndBaseLevel) : inventory?.GetTowerStats(towerType);
        SetConfigStats(isBot && IsObjective ? BotTowerAndBaseLevel : (int)(record?.Level ?? CardLevel));
        Load();
        ShowLevel();
    }

    /// <summary>There is nothing to load before the owner is known.</summary>
    protected sealed override void SetConfigStats()
    {
        if (!IsOwnersTower) base.SetConfigStats();
    }

    void SetConfigStats(int level)
    {
        if (StatsLoadedForCardLevel || stats is null || record is null) return;
        _standardDamage = stats.Damage;
        AttackSpeedPercent = (float)record.HitSpeed;
        CardLevel = level;
        _maxHp = (float)stats.HitPoints;
        if (IsObjective && TutorialManager.IsTutorialActive) _maxHp *= HpMultiplier * TutorialShare;
    }
}

/// <summary>The numbers of a side tower.</summary>
public sealed class TowerBlueStatController() : TowerStatController(TowerType.Guard);

/// <summary>The numbers of the main base.</summary>
public sealed class BaseBlueStatController() : TowerStatController(TowerType.Base);

/// <summary>The numbers of a flame tower: on captured ground those of its owner's towers, from the hand those of its card.</summary>
public sealed class FlamethrowerTowerStatController() : TowerStatController(TowerType.Constructable)
{
    protected override bool IsOwnersTower => SceneLayoutManager.IsCapturedGround(Self.Position);
    protected override bool IsObjective => false;
}
