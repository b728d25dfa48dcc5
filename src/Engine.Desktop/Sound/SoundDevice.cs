using System.Runtime.InteropServices;
using Engine.Sound;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>
/// Plays a world's sound on the machine's loudspeakers, from a thread of its own, so that a slow frame is never heard.
/// Without a device the world goes on in silence.
/// </summary>
public sealed unsafe class SoundDevice : IDisposable
{
    /// <summary>
    /// A device keeps two such stretches ready: a sound is heard a thirtieth of a second after its cause.
    /// </summary>
    const int Frames = 800;

    readonly Mixer mixer;
    readonly AudioStream stream;
    readonly Thread? thread;
    volatile bool ended;

    public SoundDevice(World world)
    {
        mixer = Mixer.Of(world);
        Raylib.SetTraceLogLevel(TraceLogLevel.Fatal);
        HushDriver();
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (!Raylib.IsAudioDeviceReady())
        {
            world.Logger.Info("There is no sound device: playing in silence.");
            return;
        }
        Raylib.SetAudioStreamBufferSizeDefault(Frames);
        stream = Raylib.LoadAudioStream(Mixer.Rate, 32, 2);
        Raylib.SetAudioStreamVolume(stream, 1 / 0.6875f); // what the library takes off each side of a centred stream
        Raylib.PlayAudioStream(stream);
        mixer.IsHeard = true;
        thread = new Thread(Feed) { IsBackground = true, Name = "Sound", Priority = ThreadPriority.AboveNormal };
        thread.Start();
    }

    /// <summary>
    /// Linux's sound driver reports a missing device with forty lines on the terminal. One in the log is enough.
    /// </summary>
    static void HushDriver()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out var driver)
            && NativeLibrary.TryGetExport(driver, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged<delegate* unmanaged<byte*, int, byte*, int, byte*, void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly]
    static void Ignore(byte* file, int line, byte* function, int error, byte* text) { }

    /// <summary>Silent while the program is in the background; what was playing goes on afterwards.</summary>
    public bool IsPaused
    {
        set
        {
            if (thread is null) return;
            if (value) Raylib.PauseAudioStream(stream);
            else Raylib.ResumeAudioStream(stream);
        }
    }

    void Feed()
    {
        var samples = new float[Frames * 2];
        fixed (float* data = samples)
        {
            while (!ended)
            {
                if (!Raylib.IsAudioStreamProcessed(stream))
                {
                    Thread.Sleep(2);
                    continue;
                }
                mixer.Render(samples);
                Raylib.UpdateAudioStream(stream, data, Frames);
            }
        }
    }

    public void Dispose()
    {
        if (thread is null || ended) return;
        ended = true;
        thread.Join();
        mixer.IsHeard = false;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }
}
