using Engine.Behaviour;

namespace GameCore.Bots;

/// <summary>
/// Makes the bot better while the player is ahead and worse while it is ahead itself, so that the match stays open. It
/// begins when it is first executed and goes on by itself.
/// </summary>
public sealed class BotTestSkillModifierAction : BotAction
{
    const string Skill = "Skill Modifier", MaxSkill = "Max Found Skill Modifier";
    const float EnoughHealth = 77;

    sealed class State
    {
        public Action<float, float>? SkillModifierCalculated;
    }

    public Input<List<TeamMatchStatus>> matchStatus = new();
    public float assessmentInterval = 15;

    bool _assessing, _maxReached;

    /// <summary>Tells the present skill and the highest one so far.</summary>
    public static event Action<float, float> SkillModifierCalculated
    {
        add => World.Current.Slot<State>().SkillModifierCalculated += value;
        remove => World.Current.Slot<State>().SkillModifierCalculated -= value;
    }

    protected override Outcome OnExecute()
    {
        if (_assessing || Bot.FixedSkill is not null) return Outcome.Failure;
        _assessing = true;
        Bot.StartRoutine(Process());
        return Outcome.Success;
    }

    IEnumerator<Wait> Process()
    {
        while (ServerMatchManager.Instance.GamePlaying)
        {
            yield return Wait.RealSeconds(assessmentInterval);
            Assess();
        }
    }

    void Assess()
    {
        if (!matchStatus.TryRead(out var all)) return;
        if (all.Find(static status => status.IsBotTeam) is not { } bot
            || all.Find(static status => !status.IsBotTeam) is not { } human) return;
        Graph[Skill] = Math.Clamp(Graph[Skill] + Step(bot, human), 0, 1);
        Graph[MaxSkill] = Math.Max(Graph[MaxSkill], Graph[Skill]);
        if (Bot.IsExplaining) Bot.Explain($"skill is now {Graph[Skill]:0.00}; {bot}, {human}");
        World.Current.Slot<State>().SkillModifierCalculated?.Invoke(Graph[Skill], Graph[MaxSkill]);
    }

    /// <summary>Once the player has suffered enough, the bot lets go for the rest of the match.</summary>
    float Step(TeamMatchStatus bot, TeamMatchStatus human)
    {
        _maxReached |= human.ObjectivesHealthPercent < EnoughHealth;
        if (_maxReached) return -0.4f;
        return (human.ObjectivesHealthPercent >= bot.ObjectivesHealthPercent ? 0.1f : -0.05f)
            + (bot.OwnFieldUsagePercent >= human.OwnFieldUsagePercent ? 0.1f : -0.05f);
    }
}
