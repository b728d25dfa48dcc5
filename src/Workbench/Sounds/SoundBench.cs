using Engine.Sound;
using GameCore.Multiplayer;
using VelnorHttpService;
using Workbench.Play;

namespace Workbench.Sounds;

/// <summary>Writes what the game sounds like to a file, to be listened to and measured. Needs neither display nor loudspeaker.</summary>
static class SoundBench
{
    public static void Run(Arguments arguments)
    {
        var file = arguments.Word(0, "FILE.wav");
        var clips = arguments.WordsFrom(1).Select(AudioClip.Load).ToList();
        if (clips.Count > 0) Mix(file, clips);
        else Play(file, arguments.Number("for", 75), (ulong)arguments.Number("seed", 1));

        var recorded = AudioClip.Load(file);
        var (loudness, peak) = LoudnessMeter.Measure(recorded);
        Console.WriteLine($"{file}: {recorded.Length:0.0} s, {loudness:0.0} LUFS, peak {peak:0.0} dB, {Clipped(recorded)} samples clipped");
        Console.WriteLine($"each second: {string.Join(' ', LoudnessMeter.Seconds(recorded).Select(static second => $"{second:0}"))}");
    }

    static int Clipped(AudioClip clip)
    {
        var count = 0;
        foreach (var sample in clip.AsSpan()) if (Math.Abs((int)sample) >= short.MaxValue) count++;
        return count;
    }

    static void Mix(string file, List<AudioClip> clips)
    {
        using var world = new World();
        using var recorder = new SoundRecorder(world, file);
        var source = world.Spawn(new SceneObject()).Add(new AudioSource());
        foreach (var clip in clips) source.PlayOnce(clip);
        while (source.IsPlaying) world.Step();
        world.Advance(0.1);
    }

    /// <summary>A scripted player opens the menu, waits a little and fights.</summary>
    static void Play(string file, double seconds, ulong seed)
    {
        using var world = new World(new() { IsHeadless = false, Seed = seed });
        world.Logger.Written += static line =>
        {
            if (line.Level >= LogLevel.Warning) Console.WriteLine($"{line.Level}: {line.Text} {line.Error}");
        };
        var backend = Directory.CreateTempSubdirectory("brightfall-sound-");
        world.Run(() => (LocalBackend.Current.Folder, LocalBackend.Current.StartTrophies) = (backend.FullName, 0));
        var person = new Person(world);
        using var recorder = new SoundRecorder(world, file);
        GameProgram.Start(world);
        var music = "";
        world.On(Phase.Layout, () =>
        {
            if (Music(world) is not { } now || now == music) return;
            Console.WriteLine($"{world.Time.RealNow,5:0.0} s:   the music is {music = now}");
        });
        void Note(string what) => Console.WriteLine($"{world.Time.RealNow,5:0.0} s: {what}");

        person.WaitForMenu();
        Note("menu");
        person.Wait(6);
        world.Run(static () => PracticeMatch.Start("Mara", 432));
        Note("battle chosen");
        person.WaitForScene(BattleScene.Name);
        Note("battlefield");
        var end = world.Time.RealNow + seconds;
        while (world.Time.RealNow < end && person.Sees(static () => ClientMatchManager.GamePlaying))
        {
            person.Fight();
            person.Step();
        }
        Note("end");
        person.Wait(12);
    }

    /// <summary>What plays across all scenes; of two that blend, the newer one.</summary>
    static string? Music(World world)
    {
        AudioSource? latest = null;
        foreach (var root in world.Scenes.Persistent.Roots)
            foreach (var source in root.GetAll<AudioSource>())
                if (source is { Group: MixerGroup.UIMusic, IsPlaying: true }) latest = source;
        return latest?.Clip?.Name;
    }
}
