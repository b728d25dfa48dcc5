using Engine.Graphics;
using PoolSystem;

namespace Units;

/// <summary>A pooled picture that fades some seconds after it has appeared.</summary>
public sealed class FadeObject : Scenelet, IPoolable
{
    public required SpriteRenderer renderer;
    public float delay, fadeOutIn;

    Color _startColor;

    protected override void OnCreated() => _startColor = renderer.Color;

    public void OnGoToPool() { }

    public void OnPoolSpawn()
    {
        renderer.Color = _startColor;
        Delay(delay, FadeOut);
    }

    public void FadeOut() => renderer.FadeSpriteTo(0, fadeOutIn);
}
