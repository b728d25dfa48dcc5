using System.ComponentModel;
using System.Diagnostics;
using GameArchitecture;

namespace Brightfall;

/// <summary>Opens web pages in the browser, and this program once more as the wallet that a link is for.</summary>
sealed class OpenedLinks(CommandLine line) : IDisposable
{
    Process? wallet;

    public bool Open(Uri link)
    {
        try
        {
            if (link.Scheme != "wc") return Process.Start(new ProcessStartInfo(link.AbsoluteUri) { UseShellExecute = true }) is not null;
            var isNew = link.OriginalString.Contains('@');
            if (!isNew && wallet is { HasExited: false }) return true; // it is there already
            Close();
            wallet = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [
                "--wallet", link.OriginalString, .. line.Backend is { } backend ? ["--backend", backend] : Array.Empty<string>()]));
            return wallet is not null;
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException or PlatformNotSupportedException)
        {
            return false;
        }
    }

    void Close()
    {
        if (wallet is { HasExited: false })
        {
            wallet.Kill();
            wallet.WaitForExit(3000); // or its profile is still taken
        }
        wallet?.Dispose();
        wallet = null;
    }

    /// <summary>The wallet stays: it belongs to the player, not to the game.</summary>
    public void Dispose() => wallet?.Dispose();
}
