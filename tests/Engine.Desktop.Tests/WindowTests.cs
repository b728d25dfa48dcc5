using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine.Desktop.Tests;

/// <summary>A process has one window at a time, so tests that open one take turns.</summary>
[CollectionDefinition("window", DisableParallelization = true)]
public class WindowCollection : ICollectionFixture<KeptDisplay>;

/// <summary>
/// A virtual display starts anew when its last client leaves, and turns away who comes meanwhile. So one stays.
/// </summary>
public sealed class KeptDisplay
{
    public KeptDisplay()
    {
        if (OperatingSystem.IsLinux()) XOpenDisplay(0);
    }

    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(nint name);
}

[Collection("window")]
public class WindowTests
{
    static void Do(string command)
    {
        using var tool = Process.Start("xdotool", command)!;
        tool.WaitForExit();
        Assert.Equal(0, tool.ExitCode);
    }

    [Fact]
    public void A_click_that_is_shorter_than_a_frame_still_arrives()
    {
        using var world = new World();
        using var window = new DesktopWindow(world, new() { Size = (300, 500) });
        var seen = new List<TouchPhase>();
        world.On(Phase.Input, () => seen.AddRange(world.Slot<Input>().Touches.Select(t => t.Phase)));
        void Frames(int count)
        {
            for (var i = 0; i < count; i++) window.Frame();
        }

        Raylib_cs.Raylib.SetWindowPosition(0, 0);
        Frames(3);
        Do("mousemove 150 200 click 1");
        Frames(5);
        Assert.Equal([TouchPhase.Began, TouchPhase.Ended], seen);

        seen.Clear();
        Do("mousemove 150 200 mousedown 1");
        Frames(3);
        Do("mousemove 160 220");
        Frames(3);
        Do("mouseup 1");
        Frames(3);
        Assert.Equal([TouchPhase.Began, TouchPhase.Moved, TouchPhase.Ended],
            seen.Where(phase => phase != TouchPhase.Stationary));
    }
}
