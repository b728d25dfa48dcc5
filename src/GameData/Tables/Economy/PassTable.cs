namespace GameData;

/// <summary>The pass of a month: steps of equal length, whose rewards take turns.</summary>
public sealed record PassTable
{
    public required int Steps { get; init; }
    public required int CrownsPerStep { get; init; }
    public required IReadOnlyList<Reward> Free { get; init; }
    public required IReadOnlyList<Reward> Premium { get; init; }

    public Reward Of(int step, bool premium) => premium ? Premium[step % Premium.Count] : Free[step % Free.Count];
}
