using GameCore.Audio;

namespace GameCore.Multiplayer;

/// <summary>What a playable card is.</summary>
public class Card : Asset
{
    public AssetReference? ArtReference, ArtInfoReference;
    public UnitAudioProfile? unitAudioProfile;
}
