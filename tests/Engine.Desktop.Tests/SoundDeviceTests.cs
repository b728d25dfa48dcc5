using System.Diagnostics;
using Engine.Sound;

namespace Engine.Desktop.Tests;

[Collection("window")]
public class SoundDeviceTests
{
    /// <summary>Holds with loudspeakers, with a device that plays to nobody and without any.</summary>
    [Fact]
    public void Sounds_end_in_time_with_and_without_a_device()
    {
        using var world = new World();
        var log = new List<string>();
        world.Logger.Written += line => log.Add(line.Text);
        using (new SoundDevice(world))
        {
            var source = world.Spawn(new SceneObject()).Add(new AudioSource { Clip = new(new short[4800], 1, Mixer.Rate) });
            Assert.Equal(Mixer.Of(world).IsHeard ? 0 : 1, log.Count);
            source.Play();
            Assert.True(source.IsPlaying);
            var watch = Stopwatch.StartNew();
            while (source.IsPlaying && watch.Elapsed.TotalSeconds < 5)
            {
                Thread.Sleep(20);
                world.Step();
            }
            Assert.InRange(watch.Elapsed.TotalSeconds, 0.05, 2);
        }
        Assert.False(Mixer.Of(world).IsHeard);
    }
}
