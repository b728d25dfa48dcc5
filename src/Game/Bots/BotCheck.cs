/*
 * Gathers faults in the bots' settings as sentences, without playing a match. Run joins what the
 * iterators for profiles, strategies and emotes yield with what the card matrix reports. A fault
 * does not end the search, but an exception other than the one caught around building a strategy
 * does.
 */
namespace GameCore.Bots;

/// <summary>Finds what would keep a bot from playing, or make it play nonsense.</summary>
public static class BotCheck
{
    /// <summary>Sentences that say where to look; none when all is well.</summary>
    public static List<string> Run(World world)
    {
        var faults = new List<string>();
        world.Run(() =>
        {
            var cards = CardsList.Instance.AllCardsList;
            // The iterators are lazy: spreading them here makes them run inside the callback,
            // where World.Current is read to build strategies.
            faults = [.. Profiles(cards), .. Strategies(), .. CardCounterMatrix.Instance.Check(cards), .. Emotes()];
        });
        return faults;
    }

    static IEnumerable<string> Profiles(AllCardsList cards)
    {
        // Profiles have to be listed from 0 trophies upwards without gap or overlap. After one for
        // 0 to 99 the next must begin at 100: 120 leaves a gap, 90 overlaps.
        var next = 0;
        foreach (var profile in BotSettings.Instance.PossibleBotProfiles)
        {
            if (profile.MatchmakingMinimumTrophy != next) yield return $"{profile.Name}: no bot is for {next} trophies, or two are.";
            next = profile.MatchmakingMaximumTrophy + 1;
            if (profile.ShownMinimumTrophy > profile.ShownMaximumTrophy) yield return $"{profile.Name} shows no trophies.";
            // Copies of a card count once, whatever their levels.
            if (profile.BotDeck.DistinctBy(static card => card.Card).Count() is var count && count < BotProfile.DeckSize)
                yield return $"{profile.Name} has only {count} cards.";
            foreach (var card in profile.BotDeck)
                if (!cards.AllCards.Exists(known => known.Name == card.Card)) yield return $"{profile.Name}: there is no card {card.Card}.";
        }
    }

    static IEnumerable<string> Strategies()
    {
        var all = BotSettings.Instance.AvailableStrategies;
        // Without a strategy for its mode a bot never ticks, so it would stand idle.
        foreach (var mode in Enum.GetValues<GameMode>())
            if (!all.Exists(strategy => strategy.SuitableGameMode == mode)) yield return $"Bots have no strategy for {mode}.";
        foreach (var strategy in all)
        {
            // C# allows no yield inside a try that has a catch, so the message waits here.
            string? fault = null;
            try
            {
                strategy.Make(new());
            }
            catch (InvalidDataException error)
            {
                fault = error.Message;
            }
            if (fault is not null) yield return fault;
        }
    }

    static IEnumerable<string> Emotes()
    {
        var emotes = EmotesScriptableObject.Instance.Emotes;
        foreach (var emote in emotes)
        {
            // Both 0 and 32 pass.
            if (emote.emoteId is < 0 or > 32) yield return $"{emote.emoteName}: the id does not travel.";
            if (!Texts.Current.Locales.All(locale => Texts.Current.Has(emote.emoteName, locale)))
                yield return $"{emote.emoteName} has not a text in every language.";
        }
        foreach (var template in BotEmoteTemplateDatabase.Instance.BotEmoteTemplates)
            foreach (var trigger in template.EmoteTriggers)
                if (!emotes.Exists(emote => trigger.Emote.Allows(emote)))
                    yield return $"{template.Name}: there is nothing to say at {trigger.TriggerEventType}.";
    }
}
