namespace Workbench;

/// <summary>Makes packs and catalogue for a server, and the assets of a game that fetches them.</summary>
static class ContentBench
{
    public static void Write(Arguments arguments)
    {
        var entries = Delivery.Write(new WorldOptions().AssetFolder, arguments.Word(0, "DIR"));
        foreach (var entry in entries)
        {
            var hash = entry.Hash?[..12] ?? "ships with the game";
            Console.WriteLine($"{entry.Name,-16} {entry.Size / 1e6,6:0.00} MB  {hash,-20} {string.Join(' ', entry.Labels)}");
        }
    }
}
