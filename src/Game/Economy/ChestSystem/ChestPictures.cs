namespace ChestSystem;

/// <summary>The pictures of the chests that players win, by what the chests look like.</summary>
public static class ChestPictures
{
    public static readonly IReadOnlyList<string> Looks = ["training", "super", "mega", "relic", "hyper"];

    public static readonly IReadOnlyList<string> All = [.. Looks.Select(Of)];

    /// <summary>The chests with their lid up, and what is in them.</summary>
    public static readonly IReadOnlyList<string> Opened = [.. Looks.Select(OpenOf)];

    public static string Of(string look) => $"pictures/treasure/chest_{look}";
    public static string OpenOf(string look) => Of(look) + "_open";
}
