using Engine.Sound;

namespace Workbench;

/// <summary>Writes what the mixer makes of some sounds to a file, to be listened to or measured.</summary>
static class SoundTrial
{
    public static void Run(Arguments arguments)
    {
        var file = arguments.Word(0, "FILE.wav");
        var clips = arguments.WordsFrom(1).Select(AudioClip.Load).ToList();
        using var world = new World();
        using var recorder = new SoundRecorder(world, file);
        if (clips.Count > 0) Together(world, clips);
        else Trial(world);
        Console.WriteLine($"{file}: {world.Time.RealNow:0.0} s");
    }

    static void Together(World world, List<AudioClip> clips)
    {
        var source = world.Spawn(new SceneObject()).Add(new AudioSource());
        foreach (var clip in clips) source.PlayOnce(clip);
        while (source.IsPlaying) world.Step();
        world.Advance(0.1);
    }

    /// <summary>
    /// A tone that walks from left to right, then twenty blows at once, then the tone fading by its group's level.
    /// </summary>
    static void Trial(World world)
    {
        var tone = Tone(seconds: 1, hertz: 440, strength: 0.25f, fades: false);
        var blow = Tone(seconds: 0.5, hertz: 110, strength: 0.9f, fades: true);
        Mixer.Of(world).Listener = world.Spawn(new SceneObject("Ears"));
        var walker = world.Spawn(new SceneObject("Walker") { LocalPosition = new(-10, 0, 2) })
            .Add(new AudioSource { Clip = tone, Loops = true, MinDistance = 3 });
        walker.Play();
        walker.MoveTo(new(10, 0, 2), 2, Ease.Linear);
        world.Advance(2);
        walker.Stop();
        world.Advance(0.2);

        var drum = world.Spawn(new SceneObject("Drum")).Add(new AudioSource());
        for (var i = 0; i < 20; i++) drum.PlayOnce(blow);
        world.Advance(0.8);

        var music = world.Spawn(new SceneObject("Music"))
            .Add(new AudioSource { Clip = tone, Loops = true, Group = MixerGroup.UIMusic });
        music.Play();
        music.Run(0, -80, 2, level => Mixer.Of(world)["UIMusicVolume"] = level, Ease.Linear);
        world.Advance(2.2);
    }

    static AudioClip Tone(double seconds, double hertz, float strength, bool fades)
    {
        var samples = new short[(int)(seconds * Mixer.Rate)];
        for (var i = 0; i < samples.Length; i++)
        {
            var volume = strength * (fades ? 1 - i / (float)samples.Length : 1);
            samples[i] = (short)(volume * short.MaxValue * Math.Sin(i * hertz * Math.Tau / Mixer.Rate));
        }
        return new(samples, 1, Mixer.Rate);
    }
}
