/*
 * Starts one repeating real-time tween that takes half of Seconds, 1.2 by default, for each way.
 */
namespace Game.Look;

/// <summary>Floats up and down a little.</summary>
public sealed class Bobbing : Scenelet
{
    public float Height { get; init; } = 18;
    public float Seconds { get; init; } = 2.4f;

    protected override void OnStart() =>
        this.MoveBy(new(0, Height, 0), Seconds / 2, Ease.InOutSine).Repeat(back: true).RealTime();
}
