using Engine.Interface;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>What has been won flies to where it is counted.</summary>
public sealed partial class TopBarManager
{
    const int Tokens = 10;

    /// <summary>Once after a battle that has brought coins: each of ten brings its share.</summary>
    public IEnumerator<Wait> RewardCoinAnimation()
    {
        if (!ClientMatchManager.GameEndWin) yield break;
        var loading = InventoryManager.InventoryLoadingTask;
        yield return Wait.Until(() => loading.IsCompleted);
        var (reward, before) = (ClientMatchManager.RewardCoinAmount, goldText.Value);
        yield return Wait.RealSeconds(0.6);
        ClientMatchManager.GameEndWin = false; // from now on every change shows all there is
        Fly("coin", topCoinPos, token => goldText.Value = before + (long)reward * (token + 1) / Tokens, SetPurses);
    }

    /// <summary>After a card has risen.</summary>
    public void RewardExpAnimation() => Fly("star", topExpPos, null, null);

    void Fly(string icon, SceneObject goal, Action<int>? onArrival, Action? onEnd)
    {
        var random = World.ShowRandom;
        for (var i = 0; i < Tokens; i++)
        {
            var token = i;
            var flyer = Icon(icon, 84).Self;
            Self.With(flyer.Pin(new(0.5f, 1), random.Range(-170f, 170f), -820 + random.Range(-130f, 130f), 84, 84));
            flyer.LocalScale = default;
            flyer.ScaleTo(1, 0.3f, Ease.OutBack).Delay(0.04f * i).RealTime()
                .Then(0.3f).MoveTo(goal.Position, 0.55f, Ease.InOutCirc).ScaleTo(0.8f, 0.55f)
                .Then(() =>
                {
                    flyer.Destroy();
                    goal.CompleteTweens();
                    goal.PunchScale(0.3f, 0.24f, 2).RealTime();
                    onArrival?.Invoke(token);
                    if (token == Tokens - 1) onEnd?.Invoke();
                });
        }
    }
}
