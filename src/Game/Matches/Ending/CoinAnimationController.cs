using Engine.Graphics;
using Game.Presentation;
using PoolSystem;

namespace GameCore.UI;

/// <summary>A coin that falls from the sky, bounces, and is gone soon.</summary>
public sealed class CoinAnimationController : Scenelet, IPoolable
{
    const string Look = "models/coin";
    const float Fall = 0.7f, Rest = 0.25f, Going = 0.15f, FirstBounce = Fall * 0.36f, Size = 0.95f, Spread = 0.8f, Middle = 0.56f;

    /// <summary>What a main base stands on.</summary>
    const float Ground = 0.35f;

    public static readonly string[] Needs = [Look, "models/palette"];

    static readonly Vector3 sky = new(0, 5, 0);

    public required SceneObject CoinTransform { get; init; }

    internal static SceneObject Build()
    {
        var look = World.Current.Content.Get<Model>(Look).Build(World.Current.Slot<EffectMaterials>()[ParticleLook.Solid]);
        var coin = new SceneObject("Coin") { look.At(new(0, -Middle, 0)) }.At(sky, new(90, 0, 0), Size); // it stands, and has to turn about itself
        return new SceneObject
        {
            new CoinAnimationController { CoinTransform = coin }, coin,
            new PoolObject { poolAfterDelay = true, delay = Fall + Rest + Going, resetScaleOnPool = true },
        };
    }

    public void OnPoolSpawn()
    {
        var random = World.ShowRandom;
        CoinTransform.LocalPosition = sky;
        CoinTransform.MoveLocalTo(Axis.Y, Ground, Fall, Ease.OutBounce);
        CoinTransform.MoveBy(new(random.Range(-Spread, Spread), 0, random.Range(-Spread, Spread)), Fall, Ease.OutQuad);
        CoinTransform.TurnBy(new(random.Range(-1f, 1f), 1, 0), 720, Fall);
        Self.ScaleTo(0, Going, Ease.InBack).Delay(Fall + Rest);
        Delay(FirstBounce, Clink);
    }

    void Clink() => AudioManager.Instance?.PlayAudio(UISounds.Instance?.GetCoinLandsSound(), AudioManager.PlayMode.Single, 0.25f,
        World.ShowRandom.Range(0.9f, 1.3f), AudioManager.AudioMixerType.GameSfx);

    public void OnGoToPool()
    {
        CoinTransform.KillTweens();
        Self.KillTweens();
        CoinTransform.LocalPosition = sky;
    }
}
