using Game.Tests.BackendClient;

namespace Game.Tests.Wallet;

public sealed class BrowserTests(VeteransBackend backend) : IClassFixture<VeteransBackend>
{
    [Fact]
    public async Task A_browser_that_knows_no_certificate_of_ours_shows_the_pages_that_the_game_opens()
    {
        using var game = new OnlineWorld();
        game.SignIn(backend.Folder);
        using var browser = new HttpClient();
        var page = game.world.Run(static () => WalletSessionInfo.ExplorerOf($"0x{new string('1', 64)}"));
        Assert.Contains("<!doctype html>", await browser.GetStringAsync(page));
    }
}
