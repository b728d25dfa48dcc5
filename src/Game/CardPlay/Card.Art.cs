using Engine.Graphics;

namespace GameCore.Multiplayer;

/// <summary>How the card looks in hand and collection.</summary>
public partial class Card
{
    public AssetReference? ArtReference, ArtInfoReference;

    /// <summary>When there is one, the card's details show moving art.</summary>
    public string InfoVideoURL = "";
    public Vector2 cardImageOffsetXY, cardImageWidthHeight;
    public Vector2 artInfoOffset, upgradeArtOffSet;
    public float artInfoScaler = 1;
    public bool useInverseMask;
    public Vector2 maskPosOffset;
    public Vector3 maskScaleOffset;

    public Sprite? CardSprite
    {
        get
        {
            if (Find(ArtReference) is { } sprite) return sprite;
            Log.Error($"[Card] Card \"{Name}\"'s Art Sprite cannot be found in addressable dictionary: {ArtReference}");
            return null;
        }
    }

    public Sprite? ArtInfoSprite
    {
        get
        {
            if (Find(ArtInfoReference) is { } sprite) return sprite;
            Log.Error("[Card] Card Grayscale Art Sprite cannot be found in addressable dictionary");
            return null;
        }
    }

    static Sprite? Find(AssetReference? reference) =>
        reference is null ? null : AddressableManager.AddressableSpriteDictionary.GetValueOrDefault(reference);
}
