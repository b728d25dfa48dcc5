using GameCore.Multiplayer;

/// <summary>What a bot plays with.</summary>
public sealed class BotProfile : Asset
{
    public sealed record BotCard(Card DeckCard, int CardLevel);

    public List<BotCard> BotDeck = [];
    public int BotTowerAndBaseLevel = 1;
}
