namespace Units;

/// <summary>
/// The numbers of whatever the server has put on the field, for the level at which its owner plays the card. The name
/// of the object says which card it is.
/// </summary>
public class ServerStatController : EntityBehaviour
{
    const int TestLevel = 9;

    protected float _maxHp, _objectiveBuildingDamage, _standardDamage;
    protected string _unitName = "";
    Card? _card;

    public float AttackDamageMultiplier { get; set; } = 1;
    public float HpMultiplier { get; set; } = 1;
    public int CardLevel { get; protected set; } = 1;
    public int Team { get; protected set; }
    public bool IsBot { get; private set; }

    public float MaxHp
    {
        get => _maxHp * HpMultiplier;
        set => _maxHp = value;
    }

    public float StandardDamage
    {
        get => _standardDamage * AttackDamageMultiplier;
        set => _standardDamage = value;
    }

    public float ObjectiveBuildingDamage
    {
        get => _objectiveBuildingDamage * AttackDamageMultiplier;
        set => _objectiveBuildingDamage = value;
    }

    public float AttackSpeedPercent { get; protected set; }
    public float DamageBuffPercent { get; protected set; }
    public float ExplosionHeight { get; protected set; }
    public float ExplosionRange { get; protected set; }
    public float ExplosionWidth { get; protected set; }
    public float HealAmount { get; protected set; }
    public float HealBleed { get; protected set; }
    public float MovementSpeedPercent { get; protected set; }

    /// <summary>The damage of the stages of a beam.</summary>
    public List<float> StageDamages { get; protected set; } = [];

    /// <summary>The values of the owner's level are in place.</summary>
    public bool StatsLoadedForCardLevel { get; protected set; }

    public event Action? StatsLoaded;

    protected override void OnCreated()
    {
        var end = Name.IndexOf('(', StringComparison.Ordinal);
        _unitName = end < 0 ? Name : Name[..end];
        SetConfigStats();
    }

    /// <summary>Looks up the numbers for the owner's level. The server calls it once it has made the object.</summary>
    public virtual void SetupStatController(int teamID, string? unitName)
    {
        SetCardLevel(teamID, unitName);
        SetUnitStateLevel();
        SetConfigStats();
        Load();
    }

    protected void Load()
    {
        StatsLoaded?.Invoke();
        StatsLoadedForCardLevel = true;
    }

    /// <summary>What nobody owns, such as a tower on captured ground, counts as new.</summary>
    void SetCardLevel(int teamID, string? unitName)
    {
        Team = teamID;
        var card = string.IsNullOrEmpty(unitName) ? _unitName : unitName;
        var players = ServerPlayerManager.Instance;
        if (ServerMatchManager.IsTest) CardLevel = TestLevel;
        else
        {
            IsBot = players?.GetPlayerInfoByConnectionId(Team) is { IsBot: true };
            CardLevel = Math.Max(1, players?.GetUserInfoByConnectionID(Team) is { } owner
                ? owner.Inventory.GetUserCardLevelByCardID(AllCardsList.Instance?.GetBackendIDOfCardByName(card))
                : IsBot ? players!.CurrentBotProfile?.BotDeck.Find(held => held.DeckCard.Name == card)?.CardLevel ?? 1 : 1);
        }
    }

    void SetUnitStateLevel()
    {
        _card = AllCardsList.Instance?.GetCardByName(_unitName);
        if (_card is { type: Card.CardType.Unit or Card.CardType.Objective }) ShowLevel();
    }

    /// <summary>The health bar shows the level.</summary>
    protected void ShowLevel()
    {
        if (Entity?.State is IUnitState state) state.Level = CardLevel;
    }

    protected virtual void SetConfigStats()
    {
        if (StatsLoadedForCardLevel || AllCardsList.Instance?.GetStatDefinition(_unitName) is not { } stats) return;
        _standardDamage = Pick(stats.StandardDamage, _standardDamage);
        _objectiveBuildingDamage = Pick(stats.ObjectiveBuildingDamage, _objectiveBuildingDamage);
        _maxHp = Pick(stats.MaxHp, _maxHp);
        ExplosionRange = Pick(stats.ExplosionRange, ExplosionRange);
        AttackSpeedPercent = Pick(stats.AttackSpeedPercent, AttackSpeedPercent);
        MovementSpeedPercent = Pick(stats.MovementSpeedPercent, MovementSpeedPercent);
        HealBleed = Pick(stats.HealBleed, HealBleed);
        DamageBuffPercent = Pick(stats.DamageBuffPercent, DamageBuffPercent);
        HealAmount = Pick(stats.HealAmount, HealAmount);
        ExplosionWidth = Pick(stats.ExplosionWidth, ExplosionWidth);
        ExplosionHeight = Pick(stats.ExplosionHeight, ExplosionHeight);
    }

    /// <summary>A list that doesn't reach the level leaves the value as it was.</summary>
    float Pick(List<float> levels, float otherwise) => levels.Count >= CardLevel ? levels[CardLevel - 1] : otherwise;

    /// <summary>The damage of one hit on a target.</summary>
    public float GetCorrectDamage(BasicUnitBehaviour? target) =>
        target.Exists() && TeamUnits.IsTowerOrBase(target.Name) && ObjectiveBuildingDamage > 0
            ? ObjectiveBuildingDamage : StandardDamage;
}
