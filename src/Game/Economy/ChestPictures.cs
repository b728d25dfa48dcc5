namespace ChestSystem;

/// <summary>The pictures of the chests that players win, by what the chests look like.</summary>
public static class ChestPictures
{
    public static readonly IReadOnlyList<string> All =
        [.. ((string[])["training", "super", "mega", "relic", "hyper"]).Select(Of)];

    public static string Of(string look) => $"pictures/treasure/chest_{look}";
}
