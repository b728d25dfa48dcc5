using CameraSystem;
using Engine.Physics;
using GameCore.Bots;
using GridMode = GameCore.Multiplayer.PlacementGrid.GridMode;

namespace GameCore.Multiplayer;

/// <summary>Where the card in hand would land, and the ghosts that show it.</summary>
public sealed partial class UnitSpawner
{
    const float RayLength = 400;

    /// <summary>Ghosts stand a little before the finger, where it doesn't hide them: here for the first player.</summary>
    static readonly Vector3 _fingerDistance = new(-1, 0, 1.25f);

    const double SecondsPerLook = 0.1;

    static readonly Color
        ghostColor = new(0.75f, 0.92f, 1), ghostLight = new(0.3f, 0.65f, 1, 0.35f),
        greyColor = new(0.5f, 0.5f, 0.5f), greyLight = new(0.25f, 0.25f, 0.25f, 0.35f);

    public float ghostUnitAlphaValue = 0.65f;

    readonly List<SceneObject> ghostUnits = [];
    readonly List<RayHit> hits = [];
    List<Vector3> calculatedUnitOffsets = [];
    readonly List<BasicUnitBehaviour> alarmed = [];
    Card? ghostCard;
    bool _isVariantColorGray;
    double looksAt;

    public List<SceneObject> QueuedGhostUnits { get; } = [];

    /// <summary>The middle of the ghosts; none where the finger is not over the field.</summary>
    Vector3? TargetUnder(Vector2 finger, Card card)
    {
        if (CameraManager.Instance.MainCamera is not { } camera) return null;
        var layer = Layers.Mask(card.isAirUnit ? Layers.Air : Layers.Ground);
        Physics.Current.RayCastAll(camera.ScreenToRay(finger), RayLength, layer, hits);
        if (hits.Count == 0) return null;
        var wish = hits[0].Point + (IsFirstPlayer ? _fingerDistance : -_fingerDistance);
        return PlacementRules.FindRoom(MoveIntoPlayArea(wish, card), card);
    }

    static Vector3 MoveIntoPlayArea(Vector3 point, Card card) => GameModeManager.CurrentGameMode == GameMode.CaptureArea
        ? PlacementRules.MoveIntoCaptureArea(point, card, IsFirstPlayer, FrontlineStep)
        : PlacementRules.MoveIntoClashArea(point, card, IsFirstPlayer, Enemy);

    /// <summary>How far the own side has come forward; 0 before any news of it.</summary>
    static int FrontlineStep =>
        ClientMatchManager.Instance?.Frontlines is { } lines && ClientPlayerManager.MyPlayerInfo is { } me
            && lines.CurrentFrontlines.TryGetValue(me.Id, out var line) ? line + 1 : 0;

    // ---- Ghosts ----

    /// <summary>The scene has loaded all that its decks hold.</summary>
    static Template? TemplateOf(Card card) => card.clientUnitPrefabReference?.Find<Template>();

    void ShowGhosts(Card card, Vector3 target)
    {
        if (ghostCard != card) DiscardGhostUnits();
        if (ghostUnits.Count == 0) CreateGhosts(card);
        for (var i = 0; i < ghostUnits.Count; i++) ghostUnits[i].Position = target + calculatedUnitOffsets[i];
        GhostLabel.Instance?.MoveTo(target);
    }

    void CreateGhosts(Card card)
    {
        ghostCard = card;
        PlacementRules.CalculateUnitPatternOffsets(card, !IsFirstPlayer, out calculatedUnitOffsets);
        var facing = IsFirstPlayer ? Quaternion.Identity : Angles.Rotation(new(0, 180, 0));
        for (var i = 0; i < card.unitCount; i++)
        {
            var ghost = TemplateOf(card) is { } template ? template.Instantiate(default, facing) : DropMarks.Aim(card);
            if (ghost.Get<BasicUnitBehaviour>() is { } unit) Haunt(unit);
            ghostUnits.Add(ghost);
        }
        PaintGhosts(_isVariantColorGray = !IsPaid(card));
        ShowPlacementGrid(card, refresh: false);
        GhostLabel.Instance?.Show(card);
        CameraUnitFollowManager.Instance?.GoToDefaultPosition(true);
    }

    /// <summary>How far it will hit tells a player most about where to put it.</summary>
    void Haunt(BasicUnitBehaviour unit)
    {
        unit.Self.Add(new GameModeBasedUnitScaler()); // units do it themselves when they come to be
        if (unit.Self.GetBelow<HpBar>() is { } bar) bar.Self.Active = false;
        unit.SetAllMaterialsTransparent(ghostUnitAlphaValue);
        if (unit.rangeIndicator is not { } range || unit.CachedRange() <= 0) return;
        range.LocalScale = new(2 * unit.CachedRange() / (unit.Self.LocalScale.X * (GameModeManager.CurrentUnitScale ?? 1)));
        range.Active = true;
    }

    static bool IsPaid(Card card) => ClientEnergyController.IsShown
        && ClientEnergyController.MyClientEnergyController?.CurrentEnergy >= card.manaCost;

    /// <summary>A ghost shines at its edges, so that it stands out from the ground without looking alive; one that can't be paid yet is grey.</summary>
    void PaintGhosts(bool isGrey)
    {
        foreach (var ghost in ghostUnits)
        {
            if (ghost.Get<BasicUnitBehaviour>() is not { } unit) continue;
            foreach (var material in unit.renderersToChangeColor.SelectMany(static renderer => renderer.Materials))
            {
                material.Color = (isGrey ? greyColor : ghostColor) with { A = ghostUnitAlphaValue };
                material.SetFloat("_Rim", 1.6f);
                material.SetKeyword("_EMISSION", true);
                material.SetColor("_EmissionColor", isGrey ? greyLight : ghostLight);
            }
        }
    }

    /// <summary>The point that was missing may come, and enemies come nearer, while the ghosts stand.</summary>
    void RefreshGhosts()
    {
        if (ghostCard is not { } card || World.Time.RealNow < looksAt) return;
        looksAt = World.Time.RealNow + SecondsPerLook;
        if (_isVariantColorGray == IsPaid(card)) PaintGhosts(_isVariantColorGray = !_isVariantColorGray);
        if (card.type != Card.CardType.Unit || !ClientUnitManager.InstanceExists) return;
        CalmEnemies(static enemy => Instance!.IsThreatened(enemy));
        foreach (var enemy in ClientUnitManager.Instance.AllEnemies(Architecture.ConnectionID))
        {
            if (enemy.IsOnAlert || !IsThreatened(enemy)) continue;
            enemy.ToggleGhostAlerts(true);
            alarmed.Add(enemy);
        }
    }

    /// <summary>Whether an enemy would hit one of the units as soon as it stands there.</summary>
    bool IsThreatened(BasicUnitBehaviour enemy)
    {
        if (Abilities.CardOf(enemy) is { } card && Abilities.Of(card) is var can && ghostCard is { } ghostly
            && (ghostly.isAirUnit ? !can.HitsFlyers : !can.Fights && !Abilities.Of(ghostly).IsBuilding)) return false;
        foreach (var ghost in ghostUnits)
            if (ClientUnitManager.Instance.IsUnitInRange(ghost.Position, enemy.Self.Position, enemy.AttackRange)) return true;
        return false;
    }

    void CalmEnemies(Predicate<BasicUnitBehaviour>? except = null)
    {
        for (var i = alarmed.Count - 1; i >= 0; i--)
        {
            if (alarmed[i].Exists() && except?.Invoke(alarmed[i]) == true) continue;
            alarmed[i].OrNone()?.ToggleGhostAlerts(false);
            alarmed.RemoveAt(i);
        }
    }

    public void DiscardGhostUnits()
    {
        if (ghostUnits.Count == 0) return;
        foreach (var ghost in ghostUnits) ghost.Destroy();
        ghostUnits.Clear();
        ghostCard = null;
        CalmEnemies();
        GhostLabel.Instance?.Hide();
    }

    void KeepGhosts()
    {
        QueuedGhostUnits.AddRange(ghostUnits);
        ghostUnits.Clear();
        ghostCard = null;
        CalmEnemies();
        GhostLabel.Instance?.Hide();
    }

    void ClearQueuedGhosts()
    {
        foreach (var ghost in QueuedGhostUnits) ghost.Destroy();
        QueuedGhostUnits.Clear();
    }

    /// <summary>Takes a waiting card back, with the promise to pay for it.</summary>
    public void DiscardQueuedGhostUnits()
    {
        ClearQueuedGhosts();
        Hand?.CancelQueuedCard();
    }

    public void CancelCard()
    {
        DiscardGhostUnits();
        DiscardQueuedGhostUnits();
        PlacementGrid.Instance?.Hide();
    }

    // ---- The lit ground ----

    static GridMode ModeFor(Card card) => card.canBePlayedOnEnemySide ? GridMode.ShowFull
        : (Enemy is { PositiveXSideTowerAlive: <= 0 }, Enemy is { NegativeXSideTowerAlive: <= 0 }) switch
        {
            (true, true) => GridMode.ShowBothExtended,
            (true, false) => GridMode.ShowPosXExtended,
            (false, true) => GridMode.ShowNegXExtended,
            _ => GridMode.ShowHalf,
        };

    static void ShowPlacementGrid(Card card, bool refresh)
    {
        if (PlacementGrid.Instance is not { } grid) return;
        if (refresh) grid.Hide();
        if (GameModeManager.CurrentGameMode == GameMode.Clash) grid.Show(ModeFor(card));
        else grid.ShowExtended(FrontlineStep, card.canBePlayedOnEnemySide ? GridMode.ShowFull : GridMode.ShowHalf);
    }

    /// <summary>A tower may fall while the player still thinks about the card.</summary>
    void RefreshGrid(Card card)
    {
        var towers = Enemy?.AliveTowerCount ?? lastEnemyTowerCountRecorded;
        if (towers == lastEnemyTowerCountRecorded) return;
        lastEnemyTowerCountRecorded = towers;
        PlacementGrid.Instance?.SetGridMode(ModeFor(card));
    }
}
