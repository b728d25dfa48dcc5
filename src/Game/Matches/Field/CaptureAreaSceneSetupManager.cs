namespace GameCore.Multiplayer;

/// <summary>Gives each side a base, with ground to capture between them.</summary>
public sealed class CaptureAreaSceneSetupManager : ModeSceneSetup<CaptureAreaSceneSetupManager>
{
    static readonly int[] groupSizes = [2, 1, 2];

    /// <summary>The one map that the mode is played on, whatever map a match names.</summary>
    public int? _staticMapId = 1;

    public List<ConstructionBaseController> ConstructionBases { get; } = [];

    protected override SceneObject BaseSpot(int player) =>
        (player == 0 ? Layout.CaptureCenterTowerA : Layout.CaptureCenterTowerB)!;

    protected override TeamObjectives SetupTeam(int player, int team) =>
        new(team, Summon(ZarnPrefabs.BaseBlue, BaseSpot(player), team));

    public override Vector3 MoveIntoPlayArea(Vector3 point, Card? card, int player)
    {
        var match = CaptureAreaMatchManager.Instance;
        var frontline = player == 0 ? match.CurrentTeamBlueFrontline : match.CurrentTeamRedFrontline;
        return PlacementRules.MoveIntoCaptureArea(point, card, player == 0, frontline + 1);
    }

    protected override void SetupServerRound()
    {
        SetupTeamTowers();
        SetupTowerBuildingBases();
        SetupEnergyControllers();
    }

    void SetupTowerBuildingBases()
    {
        ConstructionBases.Clear();
        var groups = CaptureAreaMatchManager.Instance.ConstructionBaseGroups;
        groups.Clear();
        foreach (var spot in Layout.CaptureAreaTowerSpots)
        {
            var entity = Network.Current.Entities.Instantiate(ZarnPrefabs.TowerConstruction, spot.Position,
                spot.Rotation);
            var ground = entity.Self.Require<ConstructionBaseController>();
            ground.State.ConstructionBaseID = ground.Construction.ConstructableBaseID = ConstructionBases.Count;
            if (groups.Count == 0 || groups[^1].GroupBases.Count == groupSizes[groups.Count - 1])
                groups.Add(new() { GroupIndex = groups.Count, ZPosition = spot.Position.Z });
            ground.BaseGroup = groups[^1];
            groups[^1].GroupBases.Add(ground);
            ConstructionBases.Add(ground);
        }
    }

    /// <summary>
    /// A player wants to build. Whoever has not got the ground, or can't build there now, gets nothing.
    /// </summary>
    public override void OnEvent(ConstructUnitEvent evnt)
    {
        if (!Architecture.IsServer || evnt.TeamID != (evnt.RaisedBy?.Id ?? Architecture.ConnectionID)) return;
        if (!ServerMatchManager.Instance.GamePlaying) return;
        var ground = ConstructionBases.Find(ground => ground.Construction.ConstructableBaseID == evnt.BaseId);
        var tower = SceneSetupManager.TowersList?.ConstructableTowerList.Find(tower =>
            tower.Id == evnt.ConstructableId);
        if (ground is not null && tower is not null && ground.CanBuild(evnt.TeamID))
            _ = ground.SpawnConstructionUnit(tower.TowerCard);
    }
}
