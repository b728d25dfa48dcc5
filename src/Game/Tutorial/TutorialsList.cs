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

    /// <summary>The bot also plays as it likes, and so well, once the player has begun. Else it plays only what the steps give it.</summary>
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

/// <summary>Something that newcomers shall touch in the menu, one after the other.</summary>
/// <param name="Target">One of those that <see cref="UITutorialController"/> knows.</param>
/// <param name="Dialog">At most ten words that say what for.</param>
/// <param name="Stronger">Said instead to whoever has raised a card.</param>
/// <param name="Follows">Only makes sense after the step before it: where that is passed, this one is, too.</param>
/// <param name="Opens">A popup to be read, in place of a target.</param>
/// <param name="IsLate">For those who should have been told before, but were gone: all others are not kept waiting for it.</param>
/// <param name="IsFree">It is only spoken of; the player may do something else.</param>
/// <param name="IsBright">Nothing is dimmed: there is something to be enjoyed, and no other way on.</param>
public sealed record MenuStep(
    string Target = "", string? Opens = null, string? Dialog = null, string? Stronger = null, DialogPosition Position = DialogPosition.Center,
    bool Follows = false, bool IsLate = false, bool IsFree = false, bool IsBright = false);
