/// <summary>Which round begins.</summary>
public enum GameStartType { MainRound, Overtime }

public enum RoundStatus { MainRound, OverTime, TieBreaker }

/// <summary>What news of a running match are about.</summary>
public enum ProgressChangeType
{
    ScoreChanged,
    PlayerInfoChanged,
    RoundStatusChanged,
    EnergyMultiplierUpdated,
    FrontlinesUpdated,
    ConstructionBaseBuiltStatusUpdated,

    /// <summary>What the server knows of the receiver's own cards.</summary>
    HandUpdated,
}

public enum GameEndType { Normal, ServerCaused }

/// <summary>Why the server gave a match up before it began.</summary>
public enum MatchmakingError { PlayerWontConnect, PlayerInventoryCantLoad, PlayerTowersCantLoad }

/// <summary>What a unit does, as its animation shows it.</summary>
public enum AnimationState
{
    Stopped,
    Moving,
    Chasing,
    Attacking1,
    Attacking2,
    StealthMoving,
    Stage1,
    Stage2,
    Stage3,
}
