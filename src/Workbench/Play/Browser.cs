using System.Text.RegularExpressions;
using Game.BackendClient.Web;

namespace Workbench.Play;

/// <summary>A browser that trusts the backend of a game, and the player's hand on its pages.</summary>
static partial class Browser
{
    public static HttpClient Open(World world) =>
        new(new SocketsHttpHandler { SslOptions = { RemoteCertificateValidationCallback = world.Run(static () => WebConnections.Current).Trusts } });

    /// <summary>Writes a name into the page on which one signs in, and sends it.</summary>
    public static async Task SignIn(World world, Uri page, string account)
    {
        using var browser = Open(world);
        var text = await browser.GetStringAsync(page);
        var fields = Hidden().Matches(text).ToDictionary(static field => field.Groups[1].Value, static field => field.Groups[2].Value);
        fields["account"] = account;
        (await browser.PostAsync(page, new FormUrlEncodedContent(fields))).EnsureSuccessStatusCode();
    }

    [GeneratedRegex("type=\"hidden\" name=\"(\\w+)\" value=\"([^\"]*)\"")]
    private static partial Regex Hidden();
}
