using System.Text.Json;
using Engine.Graphics;
using Engine.Sound;
using PoolSystem;

namespace Game.Presentation;

/// <summary>What a particle is made of.</summary>
public enum ParticleLook { Solid, Team, Puff, Bright, Glow, Stain }

/// <summary>Particles of one kind within an effect: a line of "assets/data/effects.json".</summary>
public sealed record ParticleLayer
{
    static readonly Dictionary<string, Curve> curves = new()
    {
        ["Grow"] = new((0, 0.35f), (0.25f, 0.9f), (1, 1.2f)),
        ["Pop"] = new((0, 0.5f), (0.15f, 1), (1, 0)),
        ["Shrink"] = new((0, 1), (1, 0)),
        ["Burn"] = new((0, 0.6f), (0.2f, 1), (1, 0)),
        ["Spread"] = new((0, 0.3f), (0.03f, 1.04f), (0.05f, 1), (1, 1)),
        ["Bubble"] = new((0, 0.1f), (0.6f, 0.8f), (0.88f, 0.85f), (0.95f, 1.2f), (1, 0)),
        ["Open"] = new((0, 0.1f), (0.35f, 0.85f), (1, 1)),
        ["Fade"] = new((0, 1), (0.5f, 0.9f), (1, 0)),
        ["Out"] = new((0, 1), (1, 0)),
        ["Breathe"] = new((0, 0), (0.5f, 1), (1, 0)),
    };

    /// <summary>A piece of the effects' model, or a shape that <see cref="EffectMaterials"/> knows.</summary>
    public string Piece { get; init; } = "puff";
    public ParticleLook Look { get; init; }
    public int Count { get; init; }
    public float Rate { get; init; }
    public float Delay { get; init; }
    public float[] Size { get; init; } = [1];
    public float[] Life { get; init; } = [0.5f];
    public float[] Speed { get; init; } = [0];
    public float[] Spin { get; init; } = [0];
    public float Gravity { get; init; }
    public float Drag { get; init; }
    public float Stretch { get; init; }

    /// <summary>How far from the middle they begin.</summary>
    public float Radius { get; init; }

    /// <summary>Rise from anywhere on the ground within this distance.</summary>
    public float Over { get; init; }

    /// <summary>Spread about the way that the effect faces, in degrees; without it they fly to all sides.</summary>
    public float? Cone { get; init; }

    /// <summary>Only upwards and along the ground.</summary>
    public bool IsHalf { get; init; }

    /// <summary>Lies flat on the ground.</summary>
    public bool IsFlat { get; init; }

    /// <summary>How much nearer to the camera it is drawn, where what it happens on would hide it.</summary>
    public float? Nearness { get; init; }
    public List<Color> Colors { get; init; } = [];
    public string? Grows { get; init; }
    public string? Fades { get; init; }

    static Between Range(float[] ends) => (ends[0], ends[^1]);

    internal ParticleSystem Build(EffectMaterials materials, float seconds, bool loops) => new()
    {
        Mesh = materials.Piece(Piece, IsFlat), SharedMaterial = materials[Look], PlaysAtStart = false,
        IsLooping = loops, Duration = loops || Rate == 0 ? seconds : seconds - Life[^1], Rate = Rate, Bursts = Count > 0 ? [new(Delay, Count)] : [],
        Emitter = Over > 0 ? new Emitter.Ground(Over)
            : Cone is { } degrees ? new Emitter.Cone(degrees, Radius) : new Emitter.Ball(Radius, IsHalf),
        Speed = Range(Speed), Size = Range(Size), Lifetime = Range(Life), Spin = Range(Spin),
        Ripeness = Look == ParticleLook.Puff ? (0, 0.35f) : 0,
        StaysLevel = IsFlat, Nearness = Nearness ?? Look switch
        {
            // The ground isn't even, and must not cut what lies on it or faces the camera.
            _ when IsFlat => 0.25f,
            _ when loops => 0,
            ParticleLook.Bright or ParticleLook.Glow => Math.Max(1.2f, Size[^1] * 0.7f),
            ParticleLook.Puff => 0.5f,
            _ => 0,
        },
        Gravity = Gravity, Drag = Drag, Stretch = Stretch, Colors = Colors,
        SizeOverLife = Grows is null ? null : curves[Grows], FadeOverLife = Fades is null ? null : curves[Fades],
    };
}

/// <summary>A blast, a hit, a puff of dust: layers of particles that begin together.</summary>
public sealed record EffectRecord(List<ParticleLayer> Layers)
{
    /// <summary>After which it may be used again.</summary>
    public float Seconds { get; init; } = 1;

    /// <summary>Goes on until it is stopped.</summary>
    public bool Loops { get; init; }

    /// <summary>A lamp that shines while it lasts.</summary>
    public Color? Light { get; init; }

    /// <summary>The light about its flash: that of the lamp, unless it has only this.</summary>
    public Color? Shine { get; init; }

    /// <summary>The enemy's shines in the light of his side.</summary>
    public bool HasSides { get; init; }

    internal EffectRecord ForEnemy => this with
    {
        Light = Light is { } lamp ? SideLight.ForEnemy(lamp) : (Color?)null, Shine = Shine is { } shine ? SideLight.ForEnemy(shine) : (Color?)null,
        Layers = Layers.ConvertAll(static layer => layer with { Colors = layer.Colors.ConvertAll(SideLight.ForEnemy) }),
    };

    /// <summary>How large its first flash is.</summary>
    internal float Flash => Layers.Find(static layer => layer.Piece == "star")?.Size[^1] ?? 0;

    /// <summary>All layers, with the light about the flash, which no device is too weak for.</summary>
    internal IEnumerable<ParticleLayer> Shown => (Shine ?? Light) is { } color && Flash > 0
        ? Layers.Append(new()
        {
            Piece = "halo", Look = ParticleLook.Glow, Count = 1, Size = [Flash * 2], Life = [0.16f + 0.06f * Flash],
            Colors = [color with { A = 0.5f }], Fades = "Out",
        })
        : Layers;

    /// <summary>How it is heard, if a weapon's own sound does not tell that already: a clip in "sounds/units".</summary>
    public string? Sound { get; init; }

    /// <summary>How hard the camera feels it.</summary>
    public float Shake { get; init; }

    /// <summary>Copies that a battle begins with.</summary>
    public int Pooled { get; init; } = 3;
}

/// <summary>Makes the template and the pool of every effect.</summary>
public static class EffectFiles
{
    const string Folder = "effects/";

    public static IReadOnlyDictionary<string, EffectRecord> Of(World world) =>
        ReadOnce<Dictionary<string, EffectRecord>>.Of(world.Options.AssetFolder, static folder =>
        {
            var effects = JsonSerializer.Deserialize<Dictionary<string, EffectRecord>>(
                File.ReadAllText(Path.Combine(folder, "data", "effects.json")), DataFormat.Options)!;
            foreach (var (name, effect) in effects.Where(static effect => effect.Value.HasSides).ToList())
                effects.Add(SideLight.TwinOf(name), effect.ForEnemy);
            return effects;
        });

    static string SoundOf(string sound) => $"sounds/units/{sound}";

    public static string KeyOf(string effect) => Folder + effect;

    public static void Define(World world)
    {
        var effects = Of(world);
        foreach (var (name, effect) in effects)
            world.Content.Define(KeyOf(name), () => Build(effect),
            [
                "models/effects", "models/palette", UnitMaterials.KeyOf("own"), UnitMaterials.KeyOf("enemy"),
                .. effect.Sound is { } sound ? [SoundOf(sound)] : Array.Empty<string>(),
            ]);
        world.Settings.Define("ScriptableObjects/Pools/PoolPacks/Effects", () => new PoolPack
        {
            pools = [.. effects.Where(effect => !effect.Value.Loops).Select(effect => new Pool
            {
                prefab = world.Content.Reference(KeyOf(effect.Key)), startingQuantity = effect.Value.Pooled,
            })],
        });
        foreach (var scene in (string[])[BattleScene.Name, BattleScene.Lesson, "FallbackPoolProfile"])
            world.Settings.Define($"ScriptableObjects/Pools/PoolProfiles/{scene}",
                () => new PoolProfile { poolPackNames = ["Effects"] });
    }

    /// <summary>The effects that a battle's scene has to have in memory.</summary>
    public static IEnumerable<string> Needs(World world) => Of(world).Keys.Select(KeyOf);

    /// <summary>An effect that goes along with something: one system with the others below it.</summary>
    public static ParticleSystem Trail(string name)
    {
        var (effect, materials) = (Of(World.Current)[name], World.Current.Slot<EffectMaterials>());
        var layers = effect.Layers.ConvertAll(layer => layer.Build(materials, effect.Seconds, effect.Loops));
        var root = new SceneObject(name) { layers[0] };
        layers[0].PlaysAtStart = true;
        foreach (var layer in layers.Skip(1)) root.Add(new SceneObject("Layer") { layer });
        return layers[0];
    }

    /// <summary>An effect that stays where it is and is played again and again.</summary>
    public static Effect Lasting(string name)
    {
        var made = Build(Of(World.Current)[name]);
        made.Name = name;
        made.Require<PoolObject>().poolAfterDelay = false;
        return made.Require<Effect>();
    }

    static SceneObject Build(EffectRecord effect)
    {
        var materials = World.Current.Slot<EffectMaterials>();
        var root = new SceneObject("Effect")
        {
            new Effect { Shake = effect.Shake, Sound = effect.Sound is { } sound ? World.Current.Content.Get<AudioClip>(SoundOf(sound)) : null },
            new PoolObject { poolAfterDelay = !effect.Loops, delay = effect.Seconds, resetScaleOnPool = true },
        };
        if (effect.Shake > 0) root.Add(new ImpulseSource());
        foreach (var layer in effect.Shown)
        {
            var system = new SceneObject(layer.Piece) { layer.Build(materials, effect.Seconds, effect.Loops) };
            if (effect.Light is { } color && root.Children.Count == 0)
                system.Add(new PointLight { Color = color, Intensity = 0.7f + 0.15f * effect.Flash, Range = 2.4f + effect.Flash });
            root.Add(system);
        }
        return root;
    }
}
