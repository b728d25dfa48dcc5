namespace GameCore.Multiplayer;

/// <summary>
/// Ground between the main bases that a team can capture and build one tower on. When the tower falls, the ground is
/// gone
/// for a while.
/// </summary>
public sealed partial class ConstructionBaseController : EntityBehaviour<IConstructionBaseState>
{
    public enum ConstructionBaseStateUpdateType { Captured, TowerBuilt, Enabled, Disabled }

    public sealed record ConstructionBaseInfo(int BaseID, BasicUnitBehaviour? CurrentSpawnedUnit, int TeamID,
        ConstructionBaseStateUpdateType UpdateType);

    /// <summary>Ground that is captured together.</summary>
    public sealed class ConstructionBaseGroup
    {
        /// <summary>The team that last held all of it.</summary>
        public int CapturedTeam;
        public readonly List<ConstructionBaseController> GroupBases = [];
        public int GroupIndex;

        /// <summary>The line that a team has to pass.</summary>
        public float? ZPosition;

        public void CaptureGroup(int team)
        {
            foreach (var ground in GroupBases) ground.CaptureConstructionBase(team);
        }
    }

    sealed class Match
    {
        public event Action<ConstructionBaseInfo>? Changed;
        public void Tell(ConstructionBaseInfo info) => Changed?.Invoke(info);
    }

    public TowerConstruction? construction;
    public float setActiveTimeAfterTowerDestroy = 15;

    Routine? _reactivationSequence;
    bool _isBuildDisable, isBuilding;

    /// <summary>The server tells that something was built or has fallen.</summary>
    public static event Action<ConstructionBaseInfo> BaseStateChanged
    {
        add => World.Current.Slot<Match>().Changed += value;
        remove => World.Current.Slot<Match>().Changed -= value;
    }

    /// <summary>On a client: another team has it now.</summary>
    public event Action? BaseTeamChanged;

    public TowerConstruction Construction => construction ??= Self.Require<TowerConstruction>();

    /// <summary>Known to the server only.</summary>
    public bool hasSummonedTower { get; private set; }
    public ConstructionBaseGroup BaseGroup { get; set; } = new();
    public int CurrentTeam { get; private set; }

    /// <summary>The server's game time at which the present team took it.</summary>
    public double CapturedAt { get; private set; }

    /// <summary>The last tower that was built here, also when it has fallen.</summary>
    public BasicUnitBehaviour? SummonedUnit { get; private set; }

    protected override void OnAttached()
    {
        if (Architecture.IsServer) State.IsActive = State.IsVisible = true;
        if (Architecture.IsClient) FollowOnClient();
        State.Transform.Bind(Self);
    }

    protected override void OnStart() => CaptureAreaMatchManager.Last30SecondsBaseState += OnMatchState;

    protected override void OnDestroyed() => CaptureAreaMatchManager.Last30SecondsBaseState -= OnMatchState;

    // ---- Who has it ----

    /// <summary>
    /// Gives the ground to a team, or to none (0). The last part of a group reports the whole. Ground that is gone
    /// belongs
    /// to nobody.
    /// </summary>
    public void CaptureConstructionBase(int teamId)
    {
        if (teamId != 0 && !State.IsActive) return;
        if (CurrentTeam != teamId) CapturedAt = World.Time.FixedNow;
        State.Team = CurrentTeam = teamId;
        if (!BaseGroup.GroupBases.TrueForAll(ground => ground.CurrentTeam == teamId)) return;
        BaseGroup.CapturedTeam = teamId;
        (ServerMatchManager.Instance as CaptureAreaMatchManager)?.InvokeConstructionBaseGroupCaptured(BaseGroup);
    }

    public void SetBaseActiveStatus(bool active)
    {
        if (!Architecture.IsServer) return;
        CaptureConstructionBase(0);
        State.IsActive = State.IsVisible = active;
    }

    public void InvokeStatusUpdate(ConstructionBaseStateUpdateType type) =>
        World.Slot<Match>().Tell(new(Construction.ConstructableBaseID, SummonedUnit, CurrentTeam, type));

    // ---- What stands on it ----

    /// <summary>Whether a team may build here now.</summary>
    public bool CanBuild(int team) =>
        team != 0 && CurrentTeam == team && State.IsActive && !hasSummonedTower && !isBuilding && !_isBuildDisable;

    /// <summary>Builds a tower for the team that has the ground, if it can pay.</summary>
    public async Task SpawnConstructionUnit(Card unitCard)
    {
        var team = CurrentTeam;
        if (!Architecture.IsServer || !CanBuild(team)) return;
        isBuilding = true;
        try
        {
            var play = new PlayedCardInfo { SpawnPositions = [Self.Position] };
            var result = await ServerUnitManager.Instance.ProcessCardPlayedAction(team, unitCard, unitCard.Name, play,
                false);
            if (result.Successful && result.ResultUnits is [{ } tower, ..]) Bear(tower, team);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        finally
        {
            isBuilding = false;
        }
    }

    void Bear(BasicUnitBehaviour tower, int team)
    {
        State.IsVisible = false;
        (SummonedUnit, hasSummonedTower) = (tower, true);
        tower.BecomeObjective();
        var objectives = ObjectiveTargetManager.Instance.TeamObjectivesList.Find(objectives =>
            objectives.teamId == team);
        objectives?.capturableTowers.Add(tower);
        tower.OnDeath += () =>
        {
            objectives?.capturableTowers.Remove(tower);
            SummonedUnitDestroyed();
        };
        InvokeStatusUpdate(ConstructionBaseStateUpdateType.TowerBuilt);
    }

    public void SummonedUnitDestroyed()
    {
        hasSummonedTower = false;
        SetBaseActiveStatus(false);
        _reactivationSequence = StartRoutine(WaitUntilActiveAgain());
        InvokeStatusUpdate(ConstructionBaseStateUpdateType.Disabled);
    }

    IEnumerator<Wait> WaitUntilActiveAgain()
    {
        (ServerMatchManager.Instance as CaptureAreaMatchManager)?.RegisterTowerBuilt();
        InvokeStatusUpdate(ConstructionBaseStateUpdateType.Enabled);
        yield return Wait.Seconds(setActiveTimeAfterTowerDestroy);
        SetBaseActiveStatus(!_isBuildDisable);
    }

    /// <summary>The round is nearly over: nothing more is built. Towers that stand remain.</summary>
    public void OnMatchState()
    {
        _isBuildDisable = true;
        _reactivationSequence?.Stop();
        SetBaseActiveStatus(false);
    }
}

/// <summary>The number by which players name a piece of ground.</summary>
public sealed class TowerConstruction : Scenelet
{
    int _constructableBaseID;

    public ConstructionBaseController BaseController => Self.Require<ConstructionBaseController>();

    public int ConstructableBaseID
    {
        get => Architecture.IsServer ? _constructableBaseID : BaseController.State.ConstructionBaseID;
        set => _constructableBaseID = value;
    }
}
