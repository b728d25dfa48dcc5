namespace ChestSystem;

/// <summary>The pictures of the chests that players win, by what the chests look like.</summary>
public static class ChestPictures
{
    static readonly string[] looks = ["training", "super", "mega", "relic", "hyper"];

    public static readonly IReadOnlyList<string> All = [.. looks.Select(Of)];

    /// <summary>The chests with their lid up, and what is in them.</summary>
    public static readonly IReadOnlyList<string> Opened = [.. looks.Select(OpenOf)];

    public static string Of(string look) => $"pictures/treasure/chest_{look}";
    public static string OpenOf(string look) => Of(look) + "_open";
}
