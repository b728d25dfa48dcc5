using Engine.Graphics;
using Game.Presentation;
using PoolSystem;

namespace Units;

/// <summary>What players see of a unit's life.</summary>
public sealed partial class BasicUnitBehaviour
{
    public bool hasEnemyMat;

    /// <summary>What becomes a ruin when the unit falls.</summary>
    public List<Renderer> renderersOnDeath = [];
    public float cameraShakeAmount;
    public SceneObject? alertIndicator, rangeIndicator;
    public SceneObject[] hitEffectSpawnPositions = [];
    public PaletteMaterialOffseter? palette;

    bool hasAttached, isDeathShown, _enemyUnitPassEventInvoked;

    public List<Renderer> RenderersOnDeath => renderersOnDeath;
    public SceneObject? RangeIndicator => rangeIndicator;

    public SceneObject RandomHitEffectSpawnPosition =>
        hitEffectSpawnPositions.Length > 0 ? World.ShowRandom.Pick(hitEffectSpawnPositions) : Self;

    /// <summary>The team as the client has learned it; 0 until then.</summary>
    public int TeamId { get; private set; }

    /// <summary>Set by the client's registry.</summary>
    public bool IsEnemyUnit { get; set; }

    void ClientAttached()
    {
        if (Get<DragDropController>() is { } ghost) ghost.ExitDragStateClient();
        else Get<IAnimationController>()?.OnSpawn();
        if (navMeshObstacle.Exists()) navMeshObstacle.Enabled = true; // ghosts of buildings keep clear of it
        StartRoutine(WaitUnitStateLoadAndRegister());
        State.AddCallback(ZarnAssets.UnitState.Team, () => StartRoutine(CheckApplyEnemySkin()));
        if (deployTime > 0 && damageSourceTypeTag.Exists() && World.Content.Find<Template>("Common/Timer") is { } timer)
        {
            timer.InstantiateIn(Get<Poise>()?.Bar ?? Self, copy => copy.Require<TimerUI>().duration = deployTime);
            hpBar.OrNone()?.Cover(deployTime);
        }
        if (unitType == UnitTypes.Building && !isObjective && SceneLayoutManager.IsCapturedGround(Self.Position)) Delay(deployTime, ShowAsObjective);
        SpawnObjects(spawnedObjectsOnSpawn);
        if (palette.Exists()) palette.IsScrollStarted = true;
    }

    void ShowAsObjective()
    {
        BecomeObjective();
        if (!hpBar.Exists()) return;
        hpBar = UnitFigure.GiveTowerBar(this);
        SetupHPBar();
    }

    IEnumerator<Wait> WaitUnitStateLoadAndRegister()
    {
        while (State.Team == 0) yield return Wait.Frame;
        TeamId = State.Team;
        ClientUnitManager.Instance.RegisterUnitWithTeam(this, TeamId);
        _ = Combo();
    }

    /// <summary>Own is always blue on the player's own screen.</summary>
    public bool WearsEnemyColors => State.Team != Architecture.ConnectionID;

    IEnumerator<Wait> CheckApplyEnemySkin()
    {
        if (!WearsEnemyColors || Get<QualityController>() is not { } quality) yield break;
        while (!quality.MaterialsLoaded) yield return Wait.Frame;
        if (hasEnemyMat) quality.SetEnemyMaterial();
    }

    void SpawnObjects(List<PoolObjectPrefabWithPosition> objects)
    {
        foreach (var item in objects.Where(item => !item.isDeathDamage)) // those the server sends as units
            if (ObjectPooler.Instance.Spawn(item.PoolObjectPrefab, (item.Point ?? Self).Position,
                Quaternion.Identity) is { } made)
            {
                made.LocalScale *= item.SizeMultiplier;
                made.Get<Effect>()?.Wear(WearsEnemyColors);
            }
    }

    /// <summary>A banner for the player when the new unit stands by a weakened one that fights alike.</summary>
    async Task Combo()
    {
        if (TeamId != (ClientPlayerManager.MyPlayerInfo?.Id ?? 0)) return;
        var ally = await ClientUnitManager.Instance.ClosestAllyForCombo(Self.Position, TeamId, Self);
        if (ally.OrNone()?.Get<BasicUnitBehaviour>() is not { } other) return;
        if (damageTypes is not [var own, ..] || other.damageTypes is not [var its, ..]) return;
        if (own > DamageType.Ranged || its > DamageType.Ranged || other.State.CurrentHp > other.MaxHp / 2) return;
        ComboFloatingTextController.Instance?.ShowComboText(
            own != its ? ComboType.Mixed : own == DamageType.Melee ? ComboType.Melee : ComboType.Ranged);
    }

    /// <summary>It is hit from somewhere, and gives way a little; buildings don't.</summary>
    public void FeelBlow(Vector3 from, bool isHeavy)
    {
        var way = (Self.Position - from) with { Y = 0 };
        Flinch(UnitType == UnitTypes.Building || way.LengthSquared() < 1e-4f ? default
            : Vector3.Normalize(way) * (isHeavy ? 0.3f : 0.16f));
    }

    /// <summary>Tells the camera once when an enemy comes over to the player's side.</summary>
    protected override void OnUpdate()
    {
        if (!IsEnemyUnit || _enemyUnitPassEventInvoked) return;
        if (CameraUnitFollowManager.Instance?.worldZeroTransform is not { } middle) return;
        var depth = middle.Position.Z - Self.Position.Z;
        if (ClientPlayerManager.IsPlayer2 ? depth >= 0 : depth <= 0) return;
        _enemyUnitPassEventInvoked = true;
        ClientUnitManager.InvokeEnemyPassesIntoPlayerSpace();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!hasAttached || Self.Scene is { IsUnloading: true }) return;
        if (Architecture.IsClient && !Architecture.IsStandaloneServer && Network.Current.IsRunning) DeathClient();
    }

    void DeathClient()
    {
        if (!ClientUnitManager.InstanceExists) return;
        ClientUnitManager.Instance.UnRegisterUnitWithTeam(this, TeamId);

        // A server that goes after the match takes the survivors along: that is no death.
        if (ClientMatchManager.GamePlaying || Network.Current is { IsServer: true } or { ServerConnection: not null }) ShowDeath();
    }

    /// <summary>Shows its end, once: a building's begins with its collapse, a soldier's when he has fallen.</summary>
    public void ShowDeath()
    {
        if (isDeathShown) return;
        isDeathShown = true;
        SpawnObjects(spawnedObjectsOnDeath);
        if (Get<ImpulseSource>() is { } source) source.Generate(cameraShakeAmount);
        else if (!World.Options.IsHeadless) Log.Error($"Card Missing Impulse Source: {Name}");
    }

    // ---- While it is the ghost of a card that is being placed ----

    public void ToggleGhostAlerts(bool active)
    {
        if (!alertIndicator.Exists()) return;
        alertIndicator.Active = active;
        IsOnAlert = active;
        foreach (var renderer in renderersToChangeColor) renderer.Material.Color = active ? new(1, 0, 0) : Color.White;
    }

    public void SetAllMaterialsTransparent(float alphaValue)
    {
        foreach (var renderer in renderersToChangeColor)
            foreach (var material in renderer.Materials)
            {
                material.ToFadeMode();
                material.Color = material.Color with { A = alphaValue };
            }
    }
}
