using Engine.Graphics;
using Engine.Sound;
using PoolSystem;

namespace Game.Presentation;

/// <summary>Begins all layers of an effect whenever it is handed out.</summary>
public sealed class Effect : Scenelet, IPoolable
{
    /// <summary>Shows an effect once. One that the scene does not know is left out.</summary>
    public static SceneObject? Spawn(string name, Vector3 place, Quaternion rotation, float size = 1)
    {
        if (ObjectPooler.Instance.Spawn(name, place, rotation) is not { } shown) return null;
        shown.LocalScale *= size;
        return shown;
    }

    public AudioClip? Sound { get; init; }
    public float Shake { get; init; }

    public void OnPoolSpawn()
    {
        Play();
        if (Shake > 0) Get<ImpulseSource>()?.Generate(Shake);
        if (Sound is not null) AudioManager.PlayAt(Sound, Self.Position);
    }

    public void OnGoToPool()
    {
        foreach (var layer in Self.Children) layer.Get<ParticleSystem>()?.Clear();
    }

    /// <summary>Pieces of a building have the colour of its side.</summary>
    public void Wear(bool isEnemy)
    {
        var materials = World.Slot<EffectMaterials>();
        foreach (var layer in Self.Children)
            if (layer.Get<ParticleSystem>() is { } system && materials.IsOfSide(system.SharedMaterial)) system.SharedMaterial = materials.OfSide(isEnemy);
    }

    public void Play()
    {
        foreach (var layer in Self.Children) layer.Get<ParticleSystem>()?.Play();
    }

    public void Stop()
    {
        foreach (var layer in Self.Children) layer.Get<ParticleSystem>()?.Stop();
    }
}
