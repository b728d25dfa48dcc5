using GameCore.Bots;

namespace GameCore.Tutorial;

/// <summary>Finds what would confuse a newcomer: lessons about cards that he has not got, or without words.</summary>
public static class TutorialCheck
{
    const int Stages = 2;

    /// <summary>Sentences that say where to look; none when all is well.</summary>
    public static List<string> Run(World world)
    {
        var faults = new List<string>();
        world.Run(() => faults = [.. Faults(GameTables.Of(world.Options.AssetFolder).NewPlayer.Deck)]);
        return faults;
    }

    static IEnumerable<string> Faults(IReadOnlyList<string> deck)
    {
        var sequences = TutorialsList.Instance.TutorialSequences;
        if (sequences.Count != Stages) yield return $"The tutorial has {sequences.Count} stages, not {Stages}.";
        foreach (var (index, sequence) in sequences.Index())
        {
            if (!MapDatabase.Instance.allMaps.Any(map => map.mapName == sequence.MapName))
                yield return $"Lesson {index + 1}: there is no map {sequence.MapName}.";
            foreach (var card in sequence.TutorialSteps.SelectMany(static step => step.Cards).Distinct())
                if (!deck.Contains(card)) yield return $"Lesson {index + 1}: newcomers have no {card}.";
            foreach (var step in sequence.TutorialSteps.OfType<SetPlayerActiveCards>())
                if (step.CardsToSet.Count != BotBrain.HandSize) yield return $"Lesson {index + 1}: a hand has {BotBrain.HandSize} cards.";
            foreach (var step in sequence.MainMenu)
                if (step.Opens is null && !UITutorialController.Knows(step.Target))
                    yield return $"Lesson {index + 1}: nothing in the menu is called {step.Target}.";
            IEnumerable<string> words =
            [
                sequence.Reminder, sequence.Cheer, .. sequence.MainMenu.SelectMany(static step => new[] { step.Dialog, step.Stronger }).OfType<string>(),
                .. sequence.TutorialSteps.SelectMany(static step => step.Words),
            ];
            foreach (var key in words)
                foreach (var locale in Texts.Current.Locales)
                    if (!Texts.Current.Has(key, locale)) yield return $"Lesson {index + 1}: {key} is not said in {locale}.";
        }
    }
}
