using Engine.Graphics;
using Engine.Interface;

namespace GameCore.UI;

/// <summary>
/// What a match comes down to, right after its last blow: a crown lands for each objective that the other side has lost.
/// </summary>
public sealed class EndGamePlayerStatus : Scenelet
{
    /// <summary>Two towers and a base.</summary>
    public const int MostCrowns = 3;

    const float Force = 0.2f, Apart = 170;

    readonly Pods playerPods = new(isOwn: true), enemyPods = new(isOwn: false);
    readonly ImpulseSource impulseSource = new();

    Routine? showing;

    /// <summary>Crowns are still landing.</summary>
    public bool IsShowing => showing is { IsRunning: true };

    public EndGamePlayerStatus() =>
        _ = new SceneObject("Crowns") { this, impulseSource, enemyPods.PodsParent, playerPods.PodsParent }.Stretch();

    /// <param name="enemyStanding">Objectives that the enemy has left, its base included.</param>
    /// <param name="playerStanding">Those of the player.</param>
    public void SetPlayerStatus(int enemyStanding, int playerStanding, bool isWinner, bool isDraw,
        bool isPlayerBaseAlive, bool isEnemyBaseAlive)
    {
        var own = MostCrowns - (isEnemyBaseAlive ? enemyStanding : 0);
        var enemy = MostCrowns - (isPlayerBaseAlive ? playerStanding : 0);
        showing = StartRoutine(isDraw ? ShowBoth(own, enemy) : Show(isWinner ? playerPods : enemyPods, isWinner ? own : enemy));
    }

    /// <summary>Only the side that has won is of interest.</summary>
    IEnumerator<Wait> Show(Pods side, int crowns)
    {
        yield return StartRoutine(side.EnableParentAndPlayAnimation());
        impulseSource.Generate(Force);
        yield return StartRoutine(Light(side, crowns));
    }

    IEnumerator<Wait> ShowBoth(int own, int enemy)
    {
        playerPods.PodsParent.Box().AnchoredPosition = new(0, -Apart);
        enemyPods.PodsParent.Box().AnchoredPosition = new(0, Apart);
        yield return StartRoutine(playerPods.EnableParentAndPlayAnimation());
        yield return StartRoutine(enemyPods.EnableParentAndPlayAnimation());
        impulseSource.Generate(Force);
        yield return StartRoutine(Light(enemyPods, enemy));
        yield return StartRoutine(Light(playerPods, own));
    }

    IEnumerator<Wait> Light(Pods side, int crowns)
    {
        for (var i = 0; i < crowns; i++)
        {
            yield return Wait.RealSeconds(0.1);
            yield return StartRoutine(AnimatePods(side.PodsArray[i], side.PodsParent, isCaptureArea: false));
            BattleSounds.PlayCrownHit(i);
            impulseSource.Generate(Force);
        }
    }

    /// <summary>A prize swells, drops into its place, and the plate that it lies on feels it.</summary>
    public static IEnumerator<Wait> AnimatePods(Pod pod, SceneObject plate, bool isCaptureArea)
    {
        var prize = pod.PodTransform;
        pod.EnablePodImage(withLight: !isCaptureArea);
        prize.LocalScale = new(0.2f);
        prize.Box().AnchoredPosition = new(0, 60);
        yield return prize.ScaleTo(1.6f, 0.4f, Ease.OutCubic).RealTime();
        prize.ScaleTo(1, 0.1f, Ease.InCubic).RealTime();
        yield return prize.SlideTo(default, 0.1f, Ease.InCubic).RealTime();
        prize.PunchScale(0.05f, 0.1f, 2, 0.5f, Ease.InBounce).RealTime().Then(pod.PlayPodParticleSystem);
        plate.PunchScale(0.08f, 0.2f, 2, 0.5f, Ease.InBounce).RealTime();
    }
}
