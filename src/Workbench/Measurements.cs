/*
 * Times the engine's busiest work on this machine and prints a line for each case. The first word
 * given picks a single suite; otherwise a general list runs, ending with the game and backend
 * suites. The per-frame cases share one path: build a fresh world, fill it, let it warm up, then
 * time whole steps and count what they allocate. Events, sound and parallel worlds have loops of
 * their own, since a frame is not their unit, but they too do unmeasured work before the clock
 * starts.
 */
using System.Diagnostics;
using Engine.Graphics;
using Engine.Interface;
using Engine.Sound;
using Game.Look;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Workbench;

/// <summary>
/// What the engine costs on this machine. Figures are for comparing two states of the code in one sitting.
/// </summary>
static class Measurements
{
    /// <summary>
    /// A listed first word runs its suite and returns. No word, or an unknown one, falls through to
    /// the general list, which leaves out the units, menu, collection and match suites.
    /// </summary>
    public static void Run(Arguments arguments)
    {
        if (arguments.Word(0) == "units")
        {
            Battle.PictureMeasurements.Run();
            return;
        }
        if (arguments.Word(0) == "game")
        {
            Play.GameMeasurements.Run(arguments);
            return;
        }
        if (arguments.Word(0) == "menu")
        {
            MenuMeasurements.Run();
            return;
        }
        if (arguments.Word(0) == "collection")
        {
            CollectionMeasurements.Run();
            return;
        }
        if (arguments.Word(0) == "backend")
        {
            Economy.BackendMeasurements.Compare(arguments);
            return;
        }
        if (arguments.Word(0) == "match")
        {
            Battle.MatchMeasurements.Run();
            return;
        }
        Console.WriteLine($"{Environment.ProcessorCount} processors, {(Environment.Is64BitProcess ? "64" : "32")} bit, .NET {Environment.Version}");
        Frame("5,000 components updating", world =>
        {
            for (var i = 0; i < 5000; i++) world.Spawn(new SceneObject { new Walker() });
        });
        Frame("10,000 waiting routines", world =>
        {
            var host = world.Spawn(new SceneObject()).Add(new Walker());
            // Waits run from 0.50 to 1.49 s in hundredths (i = 250 gives 1.00 s), so the routines
            // wake spread over many frames and not all in one.
            for (var i = 0; i < 10_000; i++) host.StartRoutine(Blink(0.5 + i % 100 * 0.01));
        });
        Frame("1,000 running tweens", world =>
        {
            for (var i = 0; i < 1000; i++)
            {
                var node = world.Spawn(new SceneObject());
                // Repeating back and forth keeps the tweens running through warm-up and
                // measurement; tweens that ended would leave later frames with less to do.
                if (i % 2 == 0) node.MoveTo(new(10, 0, 0), 1).Repeat(back: true);
                else node.ScaleTo(2, 1, Ease.OutBack).Repeat(back: true);
            }
        });
        Frame("50 running animators of 6 curves", world =>
        {
            // All 50 animators share this controller. The children added below carry the names
            // Left and Right because four of the clip's curves address them by name.
            var controller = new AnimatorController { States = [new(Walk)] };
            for (var i = 0; i < 50; i++)
            {
                var walker = new SceneObject { new Animator(controller) };
                walker.Add(new SceneObject("Left"));
                walker.Add(new SceneObject("Right"));
                world.Spawn(walker);
            }
        });
        Interface();
        // One gatherer serves all frames, so its view and array are made before the measurement
        // and do not count as a frame's allocations.
        var gather = new Gatherer();
        Frame("the gallery's battle, gathered for drawing", Gallery.Battle.ScenePage.Fill, gather.Look);
        Events();
        Voices();
        ContentCost.Measure();
        Worlds();
        Play.GameMeasurements.Run(arguments);
        Economy.BackendMeasurements.Compare(arguments);
    }

    /// <summary>
    /// Keys are pairs of time and value. Each curve ends at 0.8 with the value it began with, so
    /// the loop has no jump. The legs are half a cycle apart: Left is lifted at 0.2, Right at 0.6.
    /// The case's label counts these six curves, so adding one means changing it.
    /// </summary>
    static readonly AnimationClip Walk = new("Walk", loops: true)
    {
        { Aspect.Position, Axis.Y, (0, 0), (0.2f, 0.1f), (0.4f, 0), (0.6f, 0.1f), (0.8f, 0) },
        { Aspect.Scale, (0, 1), (0.2f, 1.05f), (0.4f, 1), (0.6f, 1.05f), (0.8f, 1) },
        { "Left", Aspect.Rotation, Axis.X, (0, -20), (0.4f, 20), (0.8f, -20) },
        { "Left", Aspect.Position, Axis.Y, (0, 0), (0.2f, 0.2f), (0.4f, 0), (0.8f, 0) },
        { "Right", Aspect.Rotation, Axis.X, (0, 20), (0.4f, -20), (0.8f, 20) },
        { "Right", Aspect.Position, Axis.Y, (0, 0), (0.4f, 0), (0.6f, 0.2f), (0.8f, 0) },
    };

    /// <summary>What a screen pays for telling of something.</summary>
    static void Events()
    {
        const int count = 100_000;
        using var world = new World();
        world.Run(() =>
        {
            // The same number of calls goes first, unmeasured, so that start-up costs and slow
            // first runs stay out of the figure.
            for (var i = 0; i < count; i++) AnalyticManager.ScreenEvent.HandleMainScreenEnterEvent();
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < count; i++) AnalyticManager.ScreenEvent.HandleMainScreenEnterEvent();
            // The mean of one call: 50 ms for the whole loop would be 50,000 µs / 100,000 = 0.5
            // µs.
            var each = Stopwatch.GetElapsedTime(start).TotalMicroseconds / count;
            Console.WriteLine($"{"an event, told to three services",-40} {each,8:0.000} µs");
        });
    }

    static void Voices()
    {
        using var world = new World();
        var mixer = Mixer.Of(world);
        // The buffer holds one second of stereo sound. The share worked out below relies on that
        // length.
        var samples = new float[Mixer.Rate * 2];
        // The noise is computed from the index, so it is the same in each run. The remainder is 0
        // to 4000, giving samples from -2000 to 2000; index 1 gives 3918 - 2000 = 1918.
        var noise = new AudioClip([.. samples.Select((_, i) => (short)(i * 7919 % 4001 - 2000))], 2, 44100);
        for (var i = 0; i < 32; i++)
        {
            // Pitches climb from 0.90 to 1.21, so nearly all voices play at a speed other than
            // their own. Looping keeps them sounding through all seven renders.
            var source = new AudioSource { Clip = noise, Loops = true, Pitch = 0.9f + i * 0.01f };
            world.Spawn(new SceneObject { source });
            source.Play();
        }
        mixer.Render(samples);
        mixer.Render(samples);
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < 5; i++) mixer.Render(samples);
        // Seconds of work for a second of sound, which is also the fraction of one processor: 0.03
        // prints as 3.0% and as 30 ms / 60 = 0.5 ms.
        var share = Stopwatch.GetElapsedTime(start).TotalSeconds / 5;
        Console.WriteLine($"{"32 stereo voices at odd pitches",-40} {share * 1000 / 60,8:0.000} ms for a 60th of a second, "
            + $"{share:0.0%} of a processor");
    }

    /// <summary>A full page that nobody touches, with and without drawing it anew.</summary>
    static void Interface()
    {
        static void Fill(World world)
        {
            world.Scenes.Define(new SceneDefinition("Page", () => [Page()], _ => Icons.Load()));
            world.Scenes.Load("Page");
        }
        static SceneObject Page()
        {
            // Each of the 150 plates holds a label, which makes the 300 elements named in the
            // output.
            var plates = Enumerable.Range(0, 150).Select(i => Plate(Looks.Tint, Label($"{i}")).Sized(100, 60)).ToArray();
            var cards = Enumerable.Range(0, 60).Select(i =>
            {
                var card = new CardTile { Rarity = i % 6 };
                (card.Words.Value, card.Level.Value, card.Cost.Value) = ("Knight", $"{i % 14}", $"{i % 7}");
                return card;
            }).ToArray();
            return Sheet("Page", 0, Grid(10, new(100, 60), new(4), plates), Grid(10, new(230, 285), new(24), cards));
        }
        Frame("300 interface elements and 60 card tiles", Fill);
        // Both cases fill a new world in the same way, so the difference between their lines is
        // the price of the picture.
        Frame("the same, with its picture", Fill, world => world.Slot<Canvases>().Picture());
    }

    /// <summary>Finds what there is to draw as a window does: once for the sun and once for the camera.</summary>
    sealed class Gatherer
    {
        readonly View view = new();
        readonly Instance[] ordered = new Instance[4096];

        public void Look(World world)
        {
            var stage = Stage.Of(world);
            // Without a main camera nothing is gathered, and the case would time the bare step.
            if (stage.MainCamera is not { } camera) return;
            for (var pass = 0; pass < 2; pass++)
            {
                // Both passes use the camera's matrices and place; only the shadow flag tells them
                // apart.
                view.Begin(camera.View * camera.Projection, camera.Self.Position, camera.Self.Rotation, isForShadows: pass == 0);
                for (var i = 0; i < stage.Renderers.Count; i++) stage.Renderers[i].Show(view);
                view.Sort(ordered);
            }
        }
    }

    /// <summary>Prints the median time of a frame with one fixed step, and what an idle one allocates.</summary>
    static void Frame(string name, Action<World> fill, Action<World>? each = null)
    {
        using var world = new World();
        world.Run(() => fill(world));
        for (var i = 0; i < 200; i++) // until the runtime has optimised the hot paths
        {
            world.Step();
            each?.Invoke(world);
        }
        var times = new double[500];
        // Read after the array of times is made, so that its memory is not counted. The counter
        // covers this thread only, so work handed to other threads does not show.
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < times.Length; i++)
        {
            var start = Stopwatch.GetTimestamp();
            world.Step();
            each?.Invoke(world);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        // Taken before sorting and printing, which may allocate themselves.
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Array.Sort(times);
        // Of 500 sorted times, index 250 is the upper of the two middle ones, so a few slow frames
        // hardly move it. The bytes are divided as whole numbers: fewer than 500 in all print as
        // 0.
        Console.WriteLine($"{name,-40} {times[250],8:0.000} ms a frame (worst {times[^1]:0.000}), {allocated / times.Length} bytes");
    }

    static void Worlds()
    {
        // The list is needed: a bare query would build new worlds each time it is walked, and the
        // warmed, timed and disposed worlds would not be the same ones.
        var worlds = Enumerable.Range(0, 100).Select(seed =>
        {
            var world = new World(new WorldOptions { Seed = (ulong)seed });
            for (var i = 0; i < 200; i++) world.Spawn(new SceneObject { new Walker() });
            return world;
        }).ToList();
        // A first simulated second warms up the code and the thread pool before the clock starts.
        Parallel.ForEach(worlds, world => world.Advance(1));
        var start = Stopwatch.GetTimestamp();
        Parallel.ForEach(worlds, world => world.Advance(60));
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        // Together the worlds live 100 * 60 = 6000 seconds; done in 2 s, that is 3000 times real
        // time, over all processors and not for each.
        Console.WriteLine($"{"100 worlds of 200 components, a minute",-40} {seconds,8:0.00} s, {100 * 60 / seconds:0} times real time");
        worlds.ForEach(world => world.Dispose());
    }

    /// <summary>
    /// Never ends by itself, so the number of waiting routines stays constant while frames are
    /// timed.
    /// </summary>
    static IEnumerator<Wait> Blink(double seconds)
    {
        while (true) yield return Wait.Seconds(seconds);
    }

    sealed class Walker : Scenelet
    {
        protected override void OnFixedStep() => Self.LocalPosition += new Vector3(0, 0, 0.01f);
        protected override void OnUpdate() => Self.LocalRotation *= Turn;

        /// <summary>
        /// Worked out once, so an update pays for the multiplication and not for building the turn.
        /// </summary>
        static readonly Quaternion Turn = Angles.Yaw(1);
    }
}
