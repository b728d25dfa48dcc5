using GameCore.Tutorial;
using NotificationSystem;

namespace GameCore.Multiplayer;

/// <summary>Stands in the menu: takes the player to the battle that a reminder has called him to.</summary>
public sealed class ChallengeBattle : Scenelet
{
    protected override void OnEnabled() => NotificationManager.Instance.SetStartChallengeBattle += StartChallengeBattle;
    protected override void OnDisabled() => NotificationManager.Instance.SetStartChallengeBattle -= StartChallengeBattle;

    static void StartChallengeBattle()
    {
        if (NotificationManager.Instance.IsStartChallengeBattle) TutorialManager.StartBattle();
    }
}
