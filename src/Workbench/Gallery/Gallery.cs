namespace Workbench.Gallery;

/// <summary>The pages of the gallery: each fills the active scene of a fresh world with what it shows.</summary>
static class Gallery
{
    public static readonly SortedDictionary<string, Action<World>> Pages = new()
    {
        ["scene"] = Battle.ScenePage.Fill,
    };
}
