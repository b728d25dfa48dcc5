using Engine.Graphics;

namespace Units;

/// <summary>How health is seen: the bar, the flash and the punch of a heavy hit, and lasting effects.</summary>
public abstract partial class EntityHpController<T>
{
    const int HeavyDrop = 15;

    /// <summary>Health and the blow that one sees come apart by so much at most.</summary>
    const double Patience = 0.3;

    /// <summary>The news of a blow may come a tick after what it did.</summary>
    const double Doubt = 0.04;

    /// <summary>Red light, which leaves the colours of the sides. What is large needs less of it.</summary>
    static readonly Color hurt = new(2.4f, 1, 0.95f), shaken = new(1.5f, 1, 0.95f);

    Vector3 _initialOnDamageModelScale;
    int lastRecordedClientHp;
    Action? flinchUnlessHit;
    double blowLandsUntil = double.NegativeInfinity, flinched = double.NegativeInfinity;

    public bool IsUnderStatusEffect { get; private set; }

    /// <summary>A ghost that can't be placed is red; nothing else colours it meanwhile.</summary>
    public bool IsOnAlert { get; set; }

    protected void SetupHPBar()
    {
        if (!hpBar.Exists()) return;
        var own = ClientPlayerManager.MyPlayerInfo?.Id ?? Architecture.ConnectionID;
        var isEnemy = Architecture.IsClient && own != State.Team;
        var type = isEnemy ? HpBar.HealthBarType.Enemy : HpBar.HealthBarType.Friendly;
        hpBar.SetupHpBar(type, MaxHp, State, IsMainBase, IsSideTower);
        // Who joins a running match sees the damaged ones as they are.
        if (State.CurrentHp > 0 && State.CurrentHp < State.MaxHp)
            hpBar.UpdateHpBar(State.CurrentHp, isTower, isBurnHp: true);
    }

    void HealthCallback()
    {
        if (hpBar.Exists() && hpBar.HPBarSetupDone) hpBar.UpdateHpBar(State.CurrentHp, isTower, doBurnHp);
        var drop = lastRecordedClientHp - State.CurrentHp;
        lastRecordedClientHp = State.CurrentHp;
        if (drop >= HeavyDrop && !Architecture.IsStandaloneServer) Delay(Doubt, flinchUnlessHit ??= FlinchUnlessHit);
    }

    /// <summary>A blow is on its way here: who suffers it flinches when it is seen to land, not when health comes.</summary>
    public void AwaitBlow(double seconds) => blowLandsUntil = Math.Max(blowLandsUntil, World.Time.Now + seconds + Patience);

    /// <summary>What nobody is seen to strike, such as a spell's blast, is felt with its health.</summary>
    void FlinchUnlessHit()
    {
        if (World.Time.Now > blowLandsUntil && World.Time.Now > flinched + Patience) Flinch(default);
    }

    /// <summary>A blow lands, on a client.</summary>
    /// <param name="push">How far it pushes the model, in the world.</param>
    public void Flinch(Vector3 push)
    {
        (blowLandsUntil, flinched) = (double.NegativeInfinity, World.Time.Now);
        Self.CompleteTweens();
        var crumbles = ClientMatchManager.StatusOfRound == RoundStatus.TieBreaker; // all do then, without a blow
        if (Architecture.IsClient && !crumbles && onDamageScaleModelTransform.Exists())
        {
            onDamageScaleModelTransform.LocalScale = _initialOnDamageModelScale;
            onDamageScaleModelTransform.PunchScale(punchScale, 0.14f);
            if (push != default && onDamageScaleModelTransform.Parent is { } figure)
                onDamageScaleModelTransform.PunchPosition(Vector3.Transform(push, Quaternion.Inverse(figure.Rotation)), 0.24f, elasticity: 0);
        }
        if (!IsUnderStatusEffect) ChangeRendererColors(isTower ? shaken : hurt, 0.05f, withEmission: false);
    }

    void ChangeRendererColors(Color color, float timeOut, bool withEmission)
    {
        if (IsOnAlert) return;
        foreach (var renderer in renderersToChangeColor)
        {
            if (!renderer.Exists()) continue;
            renderer.PaintTo(color, timeOut).Then().PaintTo(Color.White, withEmission ? 0.5f : 0.15f);
            if (!withEmission) continue;
            renderer.Material.SetColor("_EmissionColor", default);
            renderer.Material.SetKeyword("_EMISSION", true);
            renderer.PaintTo("_EmissionColor", color, timeOut).Then().PaintTo("_EmissionColor", default, 0.5f)
                .Then(() => renderer.Material.SetKeyword("_EMISSION", false));
        }
    }

    /// <summary>Shows an effect on the unit for some seconds, on a client.</summary>
    public void ApplyStatusVisual(StatusEffect statusEffect, float time)
    {
        IsUnderStatusEffect = true;
        if (statusEffect.StatusParticlePrefab.Exists()) ShowStatusParticle(statusEffect.StatusParticlePrefab, time);
        ChangeRendererColors(statusEffect.StatusColor, time, withEmission: true);
        Delay(time, StatusClear);
    }

    void StatusClear() => IsUnderStatusEffect = false;

    void ShowStatusParticle(Template template, float time)
    {
        foreach (var renderer in renderersToChangeColor)
            if (renderer.OrNone() is MeshRenderer { Mesh: not null } shown)
                StartRoutine(SpawnOn(new MeshBoundarySpawner(shown, template), time));
    }

    static IEnumerator<Wait> SpawnOn(MeshBoundarySpawner spawner, float time)
    {
        for (var i = 0; i < MathF.Ceiling(time); i++)
        {
            spawner.SpawnObjectOnSurface();
            yield return Wait.Seconds(1);
        }
    }
}
