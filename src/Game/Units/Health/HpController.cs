using TagSystem;

namespace Units;

/// <summary>The health of something that is no entity.</summary>
public sealed class HpController : ModifiedScenelet, IDamageable
{
    public float maxHp;
    public List<NpcTypeTag> targetTypes = [];
    public List<DamageType> damageTypesEffected = [];
    public HpBar? hpBar;
    public SceneObject? positionToGetAttacked;

    public event Action? OnDeath, OnTakeDamage, OnResetHpController;

    public float CurrentHp { get; private set; }
    public bool IsDead { get; private set; }
    public List<DamageType> DamageTypesEffected => damageTypesEffected;
    public List<NpcTypeTag> TargetTypes => targetTypes;

    public float MaxHp
    {
        get => maxHp;
        set => maxHp = value;
    }

    public SceneObject RandomPositionToGetAttacked
    {
        get
        {
            if (positionToGetAttacked.Exists()) return positionToGetAttacked;
            World.Logger.Error($"HpController {Name} is missin PositionToGetAttacked !");
            return Self;
        }
    }

    protected override void OnCreated() => ResetHpController();

    public void ResetHpController()
    {
        (IsDead, CurrentHp) = (false, maxHp);
        OnResetHpController?.Invoke();
    }

    public DamageResult TakeDamage(DamageInfo damageInfo, bool isBurnDamage)
    {
        if (IsDead || !damageInfo.Hurts(damageTypesEffected)) return DamageResult.NoDamage;
        CurrentHp -= damageInfo.Damage;
        OnTakeDamage?.Invoke();
        if (CurrentHp <= 0)
        {
            (CurrentHp, IsDead) = (0, true);
            OnDeath?.Invoke();
        }
        if (hpBar.Exists()) hpBar.UpdateHpBar(maxHp > 0 ? CurrentHp / maxHp : 0, false, false);
        return new(damageInfo.Damage, IsDead);
    }
}
