using Engine.Graphics;

namespace GameCore.Multiplayer;

/// <summary>How the card looks in hand and collection.</summary>
public partial class Card
{
    /// <summary>The small picture, for tiles and the hand, and the large one.</summary>
    public AssetReference? ArtReference, ArtInfoReference;

    /// <summary>When there is one, the card's details show moving art.</summary>
    public string InfoVideoURL = "";
    public AtlasType cardImageAtlasType;

    /// <summary>Where it moves, from the middle of the card's tile.</summary>
    public Vector2 cardImageOffsetXY = new(0, 22.5f), cardImageWidthHeight = new(212, 222);
    public Vector2 artInfoOffset, upgradeArtOffSet;
    public float artInfoScaler = 1;
    public bool useInverseMask;
    public Vector2 maskPosOffset;
    public Vector3 maskScaleOffset;

    /// <summary>The cards that have moving art, and the atlas of each.</summary>
    public static readonly IReadOnlyDictionary<string, AtlasType> Films = new Dictionary<string, AtlasType>
    {
        ["FlamethrowerTank"] = AtlasType.FlameThrowerSpriteAnim, ["Arrows"] = AtlasType.ArrowsSpriteAnim,
        ["LaserTank"] = AtlasType.LaserTankSpriteAnim, ["Drill"] = AtlasType.DrillSpriteAnim, ["GiantBomb"] = AtlasType.FatBombSpriteAnim,
        ["BallDroidLab"] = AtlasType.BallDroidSpriteAnim, ["BallDroidArmy"] = AtlasType.BallDroidArmySpriteAnim,
        ["Bunker"] = AtlasType.BunkerSpriteAnim, ["RocketBarrage"] = AtlasType.RocketBarrageSpriteAnim,
        ["TankFactory"] = AtlasType.TankFactorySpriteAnim, ["Swarm"] = AtlasType.SwarmSpriteAnim, ["Heli"] = AtlasType.HeliSpriteAnim,
        ["MissileTower"] = AtlasType.MissileTowerSpriteAnim,
    };

    void FindFilm()
    {
        if (Films.TryGetValue(Name, out cardImageAtlasType)) InfoVideoURL = $"pictures/films/{cardImageAtlasType}";
    }

    /// <summary>The pictures as far as they are in memory: the small one where a scene needs it, the large one rarely.</summary>
    public Sprite? CardSprite => ArtReference?.Find<Sprite>();
    public Sprite? ArtInfoSprite => ArtInfoReference?.Find<Sprite>();
}
