using System.ComponentModel;
using System.Diagnostics;
using Game.Wallet;
using GameArchitecture;

namespace Brightfall;

/// <summary>Opens web pages in the browser, and this program once more as the wallet that a link is for.</summary>
/// <param name="profiles">The folder of all players and wallets.</param>
sealed class OpenedLinks(CommandLine line, string profiles)
{
    const string Wallet = "wallet", OwnWallet = "Wallet_program";

    public bool Open(Uri link)
    {
        try
        {
            if (link.Scheme != "wc") return Process.Start(new ProcessStartInfo(link.AbsoluteUri) { UseShellExecute = true }) is not null;
            var wallet = OwnWalletOfPlayer();
            return (IsOpen(wallet) && PassedLinks.HandOver(profiles, wallet, link.OriginalString)) || Start(wallet, link.OriginalString);
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException or PlatformNotSupportedException or IOException)
        {
            return false;
        }
    }

    /// <summary>Two games on a machine are two players, each with a wallet that stays his.</summary>
    string OwnWalletOfPlayer()
    {
        if (Preferences.Current.GetString(OwnWallet) is { Length: > 0 } known) return known;
        using var free = Profile.ClaimFree(profiles, Wallet);
        var name = Path.GetFileName(free.Folder);
        Preferences.Current.Set(OwnWallet, name);
        return name;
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
        using var program = Process.Start(start);
        return program is not null;
    }
}
