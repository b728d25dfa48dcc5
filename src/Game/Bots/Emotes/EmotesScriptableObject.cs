namespace GameCore.Multiplayer;

public enum EmoteGroupType { PositiveStarter, PositiveEnder, Appreciation, Negative, Neutral, Taunt, Random }

/// <summary>Something short that players say to each other. Its name is that of its text.</summary>
public sealed record Emote(int emoteId, string emoteName, List<EmoteGroupType> emoteTypes);

/// <summary>All that players can say in a match, in the order of the list that they choose from.</summary>
public sealed class EmotesScriptableObject : ScriptableSingleton<EmotesScriptableObject>
{
    public List<Emote> Emotes = [];

    public Emote? GetEmoteByID(int id) => Emotes.Find(emote => emote.emoteId == id);
}
