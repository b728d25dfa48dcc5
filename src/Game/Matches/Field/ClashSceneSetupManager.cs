namespace GameCore.Multiplayer;

/// <summary>Gives each side two towers and a base.</summary>
public sealed class ClashSceneSetupManager : ModeSceneSetup<ClashSceneSetupManager>
{
    protected override SceneObject BaseSpot(int player) =>
        (player == 0 ? Layout.ClashCenterTowerA : Layout.ClashCenterTowerB)!;

    protected override TeamObjectives SetupTeam(int player, int team)
    {
        var left = Summon(ZarnPrefabs.TowerBlue, player == 0 ? Layout.ClashLeftTowerA : Layout.ClashLeftTowerB, team);
        var right = Summon(ZarnPrefabs.TowerBlue, player == 0
            ? Layout.ClashRightTowerA : Layout.ClashRightTowerB, team);
        return new(team, Summon(ZarnPrefabs.BaseBlue, BaseSpot(player), team), left, right);
    }

    public override Vector3 MoveIntoPlayArea(Vector3 point, Card? card, int player) => PlacementRules.MoveIntoClashArea(
        point, card, player == 0, Players.ElementAtOrDefault(1 - player)?.TeamState);
}
