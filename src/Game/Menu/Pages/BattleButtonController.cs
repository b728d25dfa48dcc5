namespace GameCore.UI;

/// <summary>Goes with a button that leads into battles of one kind.</summary>
public sealed class BattleButtonController : Scenelet
{
    public GameMode GameModeSelect;

    public void SelectGameMode() => GameModeManager.CurrentGameMode = GameModeSelect;
}
