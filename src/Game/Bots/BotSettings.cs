using Engine.Behaviour;

namespace GameCore.Bots;

/// <summary>A way of playing, and where it is of use.</summary>
public sealed record BotStrategy(GameMode SuitableGameMode, BotStrategy.StrategyType Type, string StrategyBehaviourTree)
{
    public enum StrategyType { Neutral, Offensive, Defensive, FirstRound }

    /// <summary>The graph, for a bot that is to play so.</summary>
    public BehaviourGraph Make(BotBrain bot) => new(StrategyBehaviourTree,
        World.Current.Settings.Text($"data/bots/{StrategyBehaviourTree}.json")
            ?? throw new InvalidDataException($"There is no strategy {StrategyBehaviourTree}."), BotNodes.Kinds, bot);
}

/// <summary>All bots that there are, and all that they know.</summary>
public sealed class BotSettings : ScriptableSingleton<BotSettings>
{
    public List<BotStrategy> AvailableStrategies = [];

    /// <summary>From the fewest trophies on.</summary>
    public List<BotProfile> PossibleBotProfiles = [];

    /// <summary>Whoever has more trophies than all profiles are for meets the last one.</summary>
    public BotProfile? GetSuitableBotProfileByTrophy(int trophy) =>
        PossibleBotProfiles.Find(profile => profile.MatchmakingMinimumTrophy <= trophy && trophy <= profile.MatchmakingMaximumTrophy)
            ?? PossibleBotProfiles.LastOrDefault();

    /// <summary>Counted from 1, as the backend does; 0 for a stranger.</summary>
    public int GetIndex(BotProfile profile) => PossibleBotProfiles.IndexOf(profile) + 1;
}
