using Engine.Graphics;
using Engine.Physics;
using Game.Presentation;
using Units.ActionSystemRelativeScripts;

namespace Units;

public enum ShotKind
{
    /// <summary>Flies in an arc.</summary>
    Curved,
    /// <summary>Flies straight.</summary>
    Straight,
    /// <summary>Lies where it was left, and blows up.</summary>
    Bomb,
}

/// <summary>What units fire or leave behind: a line of "assets/data/shots.json".</summary>
public sealed record ShotRecord
{
    public ShotKind Kind { get; init; }

    /// <summary>The piece of the effects' model that is seen to fly.</summary>
    public string Piece { get; init; } = "";
    public float Size { get; init; } = 1;

    /// <summary>The effect that it leaves behind on its way.</summary>
    public string? Trail { get; init; }

    /// <summary>The unit that climbs out where it lands.</summary>
    public string? Lands { get; init; }

    /// <summary>Of a bomb: how far it reaches, seconds to its blast, and whom it spares.</summary>
    public float Radius { get; init; }
    public float Fuse { get; init; }
    public List<UnitTypes> Spares { get; init; } = [];

    public IEnumerable<string> Needs => Lands is null ? [] : [UnitTemplates.KeyOf(Lands)];

    /// <param name="isEnemy">In whose colours players see it. The server's own shot is invisible.</param>
    public SceneObject Build(World world, bool? isEnemy = null)
    {
        var shot = new SceneObject();
        var body = (isEnemy is not null || Kind == ShotKind.Bomb) && !world.Options.IsHeadless && Piece.Length > 0
            ? Body(world, Piece, Size, isEnemy ?? false) : null;
        if (body is not null) shot.Add(body);
        switch (Kind)
        {
            case ShotKind.Curved:
                shot.Add(new SphereCollider { Radius = 0.1f, IsTrigger = true, Layer = Layers.Shots });
                shot.Add(new CurvedProjectileController());
                break;
            case ShotKind.Straight:
                shot.Add(Lands is null ? new CannonShot() : new CannonSpawnShoot { spawnOnHit = Lands });
                break;
            case ShotKind.Bomb:
                shot.Add(new TimedBombController
                {
                    bombRaduis = Radius, lifeTime = Fuse, unitTypeFilter = Spares, particleOnExplode = "BigBlast",
                    animator = body is null ? null : BombLook.Animate(body),
                });
                break;
        }
        if (isEnemy is { } side && Trail is not null && shot.Get<UnitProjectile>() is { } flying)
        {
            flying.particleSystem = EffectFiles.Trail(SideLight.Of(side, Trail));
            shot.Add(flying.particleSystem.Self);
        }
        return shot;
    }

    /// <summary>A piece of the effects' model.</summary>
    public static SceneObject Body(World world, string piece, float size, bool isEnemy = false)
    {
        var effects = world.Content.Get<Model>("models/effects");
        return new SceneObject("Body")
        {
            new MeshRenderer { Mesh = effects.Piece(piece), SharedMaterial = isEnemy ? world.Slot<EffectMaterials>().OfSide(isEnemy) : effects.Material },
        }.At(default, default, size);
    }
}
