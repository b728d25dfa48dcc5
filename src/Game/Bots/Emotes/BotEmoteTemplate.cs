namespace GameCore.Bots;

public enum TriggerEventType
{
    MatchStarted, MatchOvertimeStarted, TieBreakerStarted, MatchEndedBotWin, MatchEndedPlayerWin, PlayerTowerDestroyed,
    BotTowerDestroyed, PlayerUsedPositiveEmote, PlayerUsedNegativeEmote, PlayerDidCorrectMove, PlayerDidBadMove,
    RandomEmoteDuringMatch,
}

/// <summary>What to say: a certain emote, or any of a group.</summary>
public sealed record SendableEmote(EmoteGroupType EmoteGroupType = EmoteGroupType.Random, int? EmoteId = null)
{
    public bool Allows(Emote emote) => EmoteId is { } id ? emote.emoteId == id
        : EmoteGroupType == EmoteGroupType.Random || emote.emoteTypes.Contains(EmoteGroupType);
}

/// <summary>What a bot says when something happens, and in how many of a hundred cases.</summary>
public sealed record EmoteTrigger(TriggerEventType TriggerEventType, float Probability, SendableEmote Emote);

/// <summary>How a bot shows its feelings. Of several lines for one thing, the first one counts.</summary>
public sealed record BotEmoteTemplate(string Name, float TemplateOverallProbability, List<EmoteTrigger> EmoteTriggers);

public sealed class BotEmoteTemplateDatabase : ScriptableSingleton<BotEmoteTemplateDatabase>
{
    /// <summary>How many of a hundred bots say anything.</summary>
    public float OverallProbabilityToHaveEmoteBot;
    public List<BotEmoteTemplate> BotEmoteTemplates = [];

    /// <summary>The feelings of one match; none for a silent bot.</summary>
    public BotEmoteTemplate? GetRandomTemplate()
    {
        if (!Extensions.CalculateRngChange(OverallProbabilityToHaveEmoteBot)) return null;
        var draw = World.Current.Random.Range(0, BotEmoteTemplates.Sum(static template => template.TemplateOverallProbability));
        return BotEmoteTemplates.Find(template => (draw -= template.TemplateOverallProbability) < 0);
    }
}
