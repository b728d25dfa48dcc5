using System.ComponentModel;
using System.Diagnostics;
using Game.Wallet;
using GameArchitecture;

namespace Brightfall;

/// <summary>Opens web pages in the browser, and this program once more as the wallet that a link is for.</summary>
/// <param name="profile">The folder of the one who plays; those of other players and of wallets lie beside it.</param>
sealed class OpenedLinks(CommandLine line, string profile)
{
    readonly string profiles = Path.GetDirectoryName(profile)!;

    public bool Open(Uri link)
    {
        try
        {
            if (link.Scheme != "wc") return Process.Start(new ProcessStartInfo(link.AbsoluteUri) { UseShellExecute = true }) is not null;
            var wallet = WalletApp.ProfileOf(Path.GetFileName(profile));
            return (IsOpen(wallet) && PassedLinks.HandOver(profiles, wallet, link.OriginalString)) || Start(wallet, link.OriginalString);
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException or PlatformNotSupportedException or IOException)
        {
            return false;
        }
    }

    bool IsOpen(string wallet)
    {
        using var free = Profile.Claim(profiles, wallet);
        return free is null;
    }

    /// <summary>It outlives the game: it belongs to the player.</summary>
    bool Start(string wallet, string link)
    {
        string[] backend = line.Backend is { } file ? ["--backend", file] : [];
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["--profile", wallet, "--wallet", link.Split('@')[0], .. backend]);
        start.Environment[WalletApp.LinkVariable] = link;
        start.Environment[WalletApp.LanguageVariable] = Texts.Current.Locale;
        using var program = Process.Start(start);
        return program is not null;
    }
}
