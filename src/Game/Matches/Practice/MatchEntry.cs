using Engine.Interface;

namespace GameCore.Multiplayer;

/// <summary>Loads the battlefield while both players are introduced, and enters it when they have been seen.</summary>
public sealed class MatchEntry : Scenelet
{
    const float SecondsToSee = 1.8f;

    public required Slider Progress { get; init; }

    protected override void OnStart() => StartRoutine(Enter());

    IEnumerator<Wait> Enter()
    {
        var begun = World.Time.RealNow;
        yield return Wait.Frame; // the first picture comes before the work
        var load = World.Scenes.Load(BattleScene.Name);
        load.ActivateWhenReady = false;
        while (load.Progress < 0.9f || World.Time.RealNow < begun + SecondsToSee)
        {
            Progress.Value = Math.Min(load.Progress / 0.9f, (float)(World.Time.RealNow - begun) / SecondsToSee);
            yield return Wait.Frame;
        }
        load.Completed += load =>
        {
            if (load.Scene is null) PracticeMatch.Leave(); // the log says why
        };
        load.ActivateWhenReady = true;
    }
}
