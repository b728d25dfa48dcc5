using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>A display that nobody sees, for taking pictures on a machine without one.</summary>
public sealed partial class VirtualDisplay : IDisposable
{
    readonly Process server;
    bool isClosed;

    VirtualDisplay(Process server, string name) => (this.server, Name) = (server, name);

    /// <summary>For the environment of other programs: those that this one starts don't see what it sets for itself.</summary>
    public string Name { get; }

    /// <summary>Starts one where there is none.</summary>
    public static VirtualDisplay? StartIfNeeded()
    {
        if (!OperatingSystem.IsLinux()) return null;
        if (Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }) return null;
        if (Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is { Length: > 0 }) return null;
        return Start(640, 480);
    }

    /// <summary>Windows that open from now on open there. Throws with a plain reason where it can't be started.</summary>
    /// <param name="isKept">Whether it outlives its last window.</param>
    public static VirtualDisplay Start(int width, int height, bool isKept = false)
    {
        var start = new ProcessStartInfo("Xvfb", $"-displayfd 1 -screen 0 {width}x{height}x24 -nolisten tcp {(isKept ? "-noreset" : "-terminate")}")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        Process server;
        try
        {
            server = Process.Start(start)!;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            throw new InvalidOperationException(
                "There is no display, and no Xvfb to stand in for one. Install the package xvfb.");
        }
        var number = server.StandardOutput.ReadLine();
        if (string.IsNullOrEmpty(number))
            throw new InvalidOperationException($"Xvfb did not start: {server.StandardError.ReadToEnd().Trim()}");
        SetEnvironment("DISPLAY", $":{number}", 1); // the window library reads the process's own environment
        return new(server, $":{number}");
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetEnvironment(string name, string value, int replace);

    public void Dispose()
    {
        if (isClosed) return;
        isClosed = true;
        if (!server.HasExited) server.Kill();
        server.Dispose();
    }
}
