namespace GameCore.UI;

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
