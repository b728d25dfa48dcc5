namespace GameCore.Tutorial;

/// <summary>All that newcomers are taught, stage by stage.</summary>
public sealed class TutorialsList : ScriptableSingleton<TutorialsList>
{
    public List<TutorialSequence> TutorialSequences = [];

    /// <summary>Stages count from 1.</summary>
    public TutorialSequence Of(int stage) => TutorialSequences[Math.Clamp(stage, 1, TutorialSequences.Count) - 1];
}

/// <summary>One stage: a match with its steps, then some words in the menu.</summary>
public sealed record TutorialSequence
{
    public required string MapName { get; init; }

    /// <summary>The bot also plays as it likes, and so well. Else it plays only what the steps give it.</summary>
    public bool useActiveBot { get; init; }
    public float botSkill { get; init; }
    /// <summary>The share of their health that enemies come with.</summary>
    public float EnemyHealth { get; init; } = 1;
    public IReadOnlyList<TutorialStep> TutorialSteps { get; init; } = [];

    /// <summary>Said to a player who has stopped playing, and when the first tower falls.</summary>
    public required string Reminder { get; init; }
    public required string Cheer { get; init; }
    public IReadOnlyList<MenuStep> MainMenu { get; init; } = [];
}

/// <summary>Words about something in the menu, by its name.</summary>
/// <param name="OpensChest">The chest there is to be opened before anything else is spoken of.</param>
public sealed record MenuStep(string Dialog, string Target, bool OpensChest = false);
