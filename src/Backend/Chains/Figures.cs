namespace Backend.Chains;

/// <summary>What collectibles are called and look like: the place to which "ipfs://" leads here.</summary>
static class Figures
{
    public static void Map(WebApplication app)
    {
        app.MapGet("ipfs/collectibles/{file}", (string file, GameTables tables) =>
            tables.Figures.FirstOrDefault(figure => file == $"{figure.Id:x64}.json") is { } figure
                ? Results.Json(new { name = figure.Name, image = $"ipfs://pictures/{figure.Picture}.png" }) : Results.NotFound());
        app.MapGet("ipfs/pictures/{file}", (string file, GameTables tables, BackendSettings settings) =>
            tables.Figures.FirstOrDefault(figure => file == $"{figure.Picture}.png") is { } figure
                ? Results.File(Path.GetFullPath(Path.Combine(settings.Assets, "pictures", "tiles", $"{figure.Picture}.png")), "image/png")
                : Results.NotFound());
        app.MapGet("data/wallets.json", () => Results.Json(WalletApps.All));
        app.MapGet("logo/{size}/{id}.jpeg", (string size, string id, BackendSettings settings) => size is "sm" or "md" or "lg" && WalletApps.All.ContainsKey(id)
            ? Results.File(Path.GetFullPath(Path.Combine(settings.Assets, "data", "chain", "logos", size, $"{id}.jpeg")), "image/jpeg") : Results.NotFound());
    }
}

/// <summary>The wallet programs that players may know, by the numbers of the list that all games share.</summary>
static class WalletApps
{
    public sealed record App(string id, string name, string homepage);

    public static readonly Dictionary<string, App> All = new App[]
    {
        new("metamask", "MetaMask", ""), new("rainbow", "Rainbow", ""), new("trust", "Trust Wallet", ""),
        new("exodus", "Exodus", ""), new("ledger", "Ledger Live", ""), new("safe", "Safe", ""),
    }.ToDictionary(static app => app.id);
}
