using Engine.Interface;

namespace Solvane.Common.TimeBasedLifeSystem.Display;

/// <summary>Shows in the text beside it how many lives there are.</summary>
public sealed class LivesNumberTextDisplay : Scenelet
{
    protected override void OnCreated() => LivesManager.Instance.OnLivesChanged += Show;
    protected override void OnStart() => LivesManager.Instance.notifyLivesChanged();
    protected override void OnDestroyed() => LivesManager.Instance.OnLivesChanged -= Show;

    void Show(LivesStatus status) => Self.Require<Text>().Value = status.LivesText;
}

/// <summary>Shows in the text beside it how long the next life takes.</summary>
public sealed class TimeToNextLifeTextDisplay : Scenelet
{
    protected override void OnCreated() => LivesManager.Instance.OnRecoveryTimeChanged += Show;
    protected override void OnStart() => Notify();
    protected override void OnDestroyed() => LivesManager.Instance.OnRecoveryTimeChanged -= Show;

    public static void Notify() => LivesManager.Instance.notifyAll();

    void Show(string time) => Self.Require<Text>().Value = time;
}
