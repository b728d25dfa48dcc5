using Engine.Graphics;
using VelnorHttpService.Velnor.CardService.Dto;

namespace GameCore;

/// <summary>How cards of each rarity look, in the order of the rarities.</summary>
public sealed class RarityGraphicsDatabase : ScriptableSingleton<RarityGraphicsDatabase>
{
    public RaritGraphicData[] RarityGraphicData = [];

    public RaritGraphicData GetGraphicData(int id) => RarityGraphicData[id];
    public RaritGraphicData GetGraphicData(CardRarityType cardRarityType) => GetGraphicData((int)cardRarityType);
}

public sealed class RaritGraphicData
{
    public string Name = "";
    public int RarityType;
    public AssetReference? nameBox;
    public Color cardClickMenuColor, heroInfoParticleColor, heroInfoBGColor;

    public Sprite? NameBox => nameBox?.Find<Sprite>();
}
