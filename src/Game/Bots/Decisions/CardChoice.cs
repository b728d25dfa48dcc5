namespace GameCore.Bots;

/// <summary>How bots choose among their cards: the better they are, the better the card.</summary>
public static class CardChoice
{
    const float CounterWeight = 0.7f, CheapWeight = 0.3f;

    /// <summary>A card of the hand against another card or a tower.</summary>
    public static Card Pick(IReadOnlyList<Card> hand, RoundCardMatrix matrix, string against, float skill, BotBrain bot)
    {
        var (cheapest, dearest) = (int.MaxValue, 0);
        for (var i = 0; i < hand.Count; i++)
            (cheapest, dearest) = (Math.Min(cheapest, hand[i].manaCost), Math.Max(dearest, hand[i].manaCost));
        Span<float> scores = stackalloc float[hand.Count];
        for (var i = 0; i < hand.Count; i++)
        {
            var cost = dearest == cheapest ? 0 : (float)(hand[i].manaCost - cheapest) / (dearest - cheapest);
            scores[i] = matrix[hand[i].Name, against] * CounterWeight + (1 - cost) * CheapWeight * skill;
        }
        var choice = PickCardAccordingToSkill(skill, scores);
        if (bot.IsExplaining)
            bot.Reason = $"against {against} at skill {skill:0.00}: "
                + string.Join(", ", hand.Zip(scores.ToArray(), static (card, score) => $"{card} {score:0.00}"));
        return hand[choice];
    }

    /// <summary>The score nearest to where the skill stands between the worst and the best; of equals the first.</summary>
    public static int PickCardAccordingToSkill(float skill, ReadOnlySpan<float> scores)
    {
        var (least, most) = (float.MaxValue, float.MinValue);
        foreach (var score in scores) (least, most) = (Math.Min(least, score), Math.Max(most, score));
        var (choice, target) = (0, least + skill * (most - least));
        for (var i = 1; i < scores.Length; i++)
            if (Math.Abs(scores[i] - target) < Math.Abs(scores[choice] - target)) choice = i;
        return choice;
    }
}
