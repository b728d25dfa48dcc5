namespace Game.Look;

/// <summary>Lets its element jump into the picture when its turn comes.</summary>
public sealed class Appearing : Scenelet
{
    /// <summary>Seconds to wait.</summary>
    public float After { get; init; }

    protected override void OnStart()
    {
        Self.LocalScale = new(0.001f);
        Self.ScaleTo(1.12f, 0.18f, Ease.OutCubic).Delay(After).RealTime().Then().ScaleTo(1, 0.12f);
    }
}
