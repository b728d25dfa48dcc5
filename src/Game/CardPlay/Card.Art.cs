using Engine.Graphics;

namespace GameCore.Multiplayer;

/// <summary>How the card looks in hand and collection.</summary>
public partial class Card
{
    /// <summary>The small picture, for tiles and the hand, and the large one.</summary>
    public AssetReference? ArtReference, ArtInfoReference;

    /// <summary>When there is one, the card's details show moving art.</summary>
    public string InfoVideoURL = "";
    public Vector2 cardImageOffsetXY, cardImageWidthHeight;
    public Vector2 artInfoOffset, upgradeArtOffSet;
    public float artInfoScaler = 1;
    public bool useInverseMask;
    public Vector2 maskPosOffset;
    public Vector3 maskScaleOffset;

    /// <summary>The pictures as far as they are in memory: the small one where a scene needs it, the large one rarely.</summary>
    public Sprite? CardSprite => ArtReference?.Find<Sprite>();
    public Sprite? ArtInfoSprite => ArtInfoReference?.Find<Sprite>();
}
