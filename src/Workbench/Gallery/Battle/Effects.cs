using Engine.Graphics;

namespace Workbench.Gallery.Battle;

/// <summary>Blasts, smoke and sparks out of small meshes.</summary>
sealed class Effects(Model pieces, Costumes costumes)
{
    readonly Material puff = new(Shader.Puff), flash = new(Shader.Unlit), halo = new(Shader.Glow);
    readonly Curve grow = new((0, 0.35f), (0.25f, 0.9f), (1, 1.2f)), fade = new((0, 1), (0.5f, 0.9f), (1, 0)),
        pop = new((0, 0.5f), (0.15f, 1), (1, 0));

    /// <summary>White core, orange, violet smoke, debris, sparks.</summary>
    public SceneObject Blast() => new("Blast")
    {
        new PointLight { Color = "#FFB45C", Intensity = 3, Range = 5 },
        new ParticleSystem
        {
            Mesh = pieces.Piece("puff"), Materials = [puff], Bursts = [new(0, 9)], IsLooping = true, Duration = 1.2f,
            Emitter = new Emitter.Ball(0.3f, IsHalf: true), Speed = (0.6f, 2), Size = (0.6f, 1.1f),
            Lifetime = (0.5f, 0.7f), Drag = 3,
            Colors = ["#FFD98A", "#FF9B2B", "#E0634A", "#6F6688"], SizeOverLife = grow, FadeOverLife = fade,
        },
        new SceneObject("Core")
        {
            new ParticleSystem
            {
                Mesh = pieces.Piece("burst"), Materials = [flash], Bursts = [new(0, 1)], IsLooping = true,
                Duration = 1.2f,
                Speed = 0, Size = 1.3f, Lifetime = 0.14f, Color = "#FFF8D2", SizeOverLife = pop,
            },
        },
        new SceneObject("Debris")
        {
            new ParticleSystem
            {
                Mesh = pieces.Piece("splinter"), Materials = [costumes.Scenery], Bursts = [new(0, 10)],
                IsLooping = true, Duration = 1.2f,
                Emitter = new Emitter.Ball(0.2f, IsHalf: true), Speed = (3, 6), Gravity = 12, Size = (0.7f, 1.3f),
                Lifetime = (0.4f, 0.6f),
                Spin = (200, 700), CastsShadow = true,
            },
        },
    };

    public SceneObject Smoke() => new("Smoke")
    {
        new ParticleSystem
        {
            Mesh = pieces.Piece("puff"), Materials = [puff], Rate = 7, IsLooping = true,
            Emitter = new Emitter.Cone(12, 0.15f), Speed = (0.9f, 1.4f), Size = (0.35f, 0.6f), Lifetime = (0.9f, 1.3f),
            Gravity = -0.6f,
            Colors = ["#8A7FA6", "#B9AECB"], SizeOverLife = grow, FadeOverLife = fade,
        },
    };

    public SceneObject Sparks() => new("Sparks")
    {
        new PointLight { Color = "#8CF4FF", Intensity = 1.5f, Range = 3 },
        new ParticleSystem
        {
            Mesh = pieces.Piece("spark"), Materials = [flash], Rate = 18, IsLooping = true,
            Emitter = new Emitter.Ball(0.7f), Speed = (0.2f, 0.8f), Size = (0.25f, 0.5f), Lifetime = (0.25f, 0.5f),
            Color = "#C8FBFF", SizeOverLife = pop,
        },
        new SceneObject("Halo")
        {
            new ParticleSystem
            {
                Mesh = World.Current.Slot<Shapes>().Halo, Materials = [halo], Rate = 6, IsLooping = true,
                Speed = 0, Size = 1.6f, Lifetime = 0.3f, Color = new(0.55f, 0.95f, 1, 0.5f), FadeOverLife = fade,
            },
        },
    };
}
