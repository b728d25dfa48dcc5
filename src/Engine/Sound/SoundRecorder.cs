/*
 * Until Dispose, each Layout phase pulls as many frames from the mixer as time has passed, and
 * writes them. IsHeard meanwhile keeps the mixer from advancing its voices itself.
 */
namespace Engine.Sound;

/// <summary>Writes what a world sounds like to a WAV file, as fast as the world is stepped.</summary>
public sealed class SoundRecorder : IDisposable
{
    readonly World world;
    readonly Mixer mixer;
    readonly WavFile file;
    float[] samples = [];
    double owed;
    bool ended;

    public SoundRecorder(World world, string path)
    {
        (this.world, mixer, file) = (world, Mixer.Of(world), new WavFile(path));
        mixer.IsHeard = true;
        world.On(Phase.Layout, Record);
    }

    void Record()
    {
        if (ended) return;
        // The fraction waits for the next step: 0.0101 s is 484.8 frames, so 484 are written and
        // 0.8 stays owed.
        owed += world.Time.RealDelta * Mixer.Rate;
        var count = (int)owed;
        owed -= count;
        if (samples.Length < count * 2) samples = new float[count * 2];
        mixer.Render(samples.AsSpan(0, count * 2));
        file.Write(samples.AsSpan(0, count * 2));
    }

    public void Dispose()
    {
        if (ended) return;
        ended = true;
        mixer.IsHeard = false;
        file.Dispose();
    }
}
