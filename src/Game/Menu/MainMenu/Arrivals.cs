using Engine.Interface;

namespace GameCore.UI;

/// <summary>A number that runs to where it is now from where the player saw it last.</summary>
sealed class RunningNumber : Scenelet
{
    public required Text Text { get; init; }
    public required int From { get; init; }
    public required int To { get; init; }

    protected override void OnCreated() => Show(From);

    protected override void OnStart()
    {
        if (From != To) StartRoutine(Run());
    }

    IEnumerator<Wait> Run()
    {
        yield return Wait.RealSeconds(0.5);
        Text.Self.PunchScale(0.3f, 0.8f, 6).RealTime();
        yield return Text.Self.Run(From, To, 0.7f, value => Show((int)MathF.Round(value)), Ease.OutCubic).RealTime();
    }

    void Show(int value) => Text.Value = $"{value:N0}";
}

/// <summary>Lets something that the player has won drop into its place.</summary>
sealed class DropIn : Scenelet
{
    protected override void OnStart() => StartRoutine(Drop());

    IEnumerator<Wait> Drop()
    {
        Self.LocalScale = default;
        yield return Wait.RealSeconds(0.9);
        yield return Self.ScaleTo(1.25f, 0.22f, Ease.OutCubic).RealTime();
        yield return Self.ScaleTo(1, 0.14f, Ease.InCubic).RealTime();
        Self.PunchScale(new Vector3(0.1f, -0.14f, 0), 0.3f, 8).RealTime();
    }
}
