using GameCore.Audio;
using GameData;

namespace GameCore.Multiplayer;

/// <summary>What a playable card is.</summary>
public class Card : Asset
{
    /// <summary>What a play of the card puts on the field.</summary>
    public enum CardType { Unit, Spell, Buff, Objective }

    public Card() { }

    public Card(CardRow row)
    {
        Name = row.Name;
        (backendID, manaCost, type) = (row.Id, row.Cost, Enum.Parse<CardType>(row.Plays));
    }

    public string backendID = "";
    public int manaCost;
    public CardType type;
    public AssetReference? ArtReference, ArtInfoReference;
    public UnitAudioProfile? unitAudioProfile;
}
