/*
 * Tests the game's window from outside, through the X tools that a desktop offers. A DesktopBench
 * owns a virtual display with a window manager on it; a Play inside it owns one game window and
 * sends mouse events to it with xdotool. The tools and the game take turns: Mouse blocks until the
 * tool has ended, and the game sees the events only in the frames drawn afterwards by Frames or
 * Until. Each check therefore acts first and then draws frames until the effect shows or Patience
 * runs out.
 */
using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using Engine.Desktop;
using Engine.Interface;
using Game.Look;
using GameCore.Bots;
using GameCore.Multiplayer;

namespace Workbench.Play;

/// <summary>
/// Opens the game on virtual desktops with a window manager, and uses it by a real mouse: clicks into each corner, drags
/// a card, maximises, restores, minimises. Fails where a click misses, where one counts that was none of the game's, or
/// where a control lies outside the window.
/// </summary>
sealed class DesktopBench : IDisposable
{
    /// <summary>
    /// Also the pattern by which xdotool finds the window, so it must not hold characters that are
    /// special in a regular expression.
    /// </summary>
    const string Title = "Brightfall";
    /// <summary>
    /// Seconds that Until waits before it gives up.
    /// </summary>
    const double Patience = 120;

    /// <summary>A window manager may let a restored window fly to its place, and fast frames are through before it has landed.</summary>
    const double SecondsToFlyBack = 0.5;

    /// <summary>
    /// The first desk also serves to try each window manager; only=1920x1080 picks a single one for
    /// the menu and the battle.
    /// </summary>
    static readonly (int Width, int Height, int Dpi)[] desks = [(1366, 768, 96), (1920, 1080, 96), (3840, 2160, 192), (1080, 1920, 96)];
    /// <summary>
    /// The program's name comes first, then its arguments. The first manager is the one used on all
    /// desks.
    /// </summary>
    static readonly string[][] managers = [["openbox", "--sm-disable"], ["xfwm4", "--compositor=off", "--sm-client-disable"]];

    readonly VirtualDisplay display;
    readonly Process manager;
    /// <summary>
    /// Shared by all benches and saved by Run, so Dispose leaves it alone.
    /// </summary>
    readonly FilmStrip strip;

    DesktopBench((int Width, int Height, int Dpi) desk, string[] program, FilmStrip strip)
    {
        this.strip = strip;
        // The display comes first, because Launch hands its name to every tool. The resolution is
        // merged before the manager and the game start, so that both can find it.
        display = VirtualDisplay.Start(desk.Width, desk.Height, isKept: true);
        Tool("sh", "x11-xserver-utils", "-c", $"echo Xft.dpi: {desk.Dpi} | xrdb -merge");
        // The manager is started through dbus-run-session, which starts even if the manager is
        // missing, so its presence is checked here.
        Tool("sh", program[0], "-c", $"command -v {program[0]}");
        manager = Launch("dbus-run-session", "dbus-daemon", ["--", .. program]); // xfwm4 needs a session bus, and the maker's own is none of ours
    }

    public static void Run(Arguments arguments)
    {
        // Room for two pictures per desk, one from the menu and one from the battle.
        var strip = new FilmStrip(desks.Length * 2);
        try
        {
            foreach (var manager in managers)
            {
                using var bench = new DesktopBench(desks[0], manager, strip);
                bench.ComeBack();
                Console.WriteLine($"{manager[0]}: whoever comes back finds the game as he left it.");
            }
            foreach (var desk in desks.Where(desk => arguments["only"] is not { } size || size == $"{desk.Width}x{desk.Height}"))
            {
                using var bench = new DesktopBench(desk, managers[0], strip);
                bench.UseMenu();
                bench.Fight();
                Console.WriteLine($"{desk.Width}x{desk.Height} at {desk.Dpi} dpi: every click arrived where it was aimed.");
            }
        }
        finally
        {
            // Saved after a failure, too, since Until adds a picture of the moment at which it
            // gave up.
            if (arguments.Word(0) is { } file && !strip.IsEmpty) strip.Join().Save(file);
        }
    }

    /// <summary>Clicks in other programs are nothing to the game, on a fast machine as on one that has too much to do.</summary>
    void ComeBack()
    {
        // Frames that take 0.3 s longer stand for the slow machine, where several mouse events
        // fall between two frames.
        foreach (var pause in (double[])[0, 0.3])
        {
            using var game = new Play(this, Gallery.Gallery.Pages["looks"]) { Pause = pause };
            game.AimEverywhere();
            for (var times = 0; times < 3; times++) game.ClickElsewhere();
            game.AimEverywhere();
        }
    }

    void UseMenu()
    {
        using var game = new Play(this, Gallery.Gallery.Pages["menu"]);
        game.Until("the menu", static () => World.Current.Scenes.Active.Name == GameCore.UI.MainScene.Name);
        game.Frames(30);
        game.SeeControls();
        game.AimEverywhere();
        // The second call below takes the window back to its old size, so clicks are tried before,
        // during and after.
        game.Maximise();
        game.SeeControls();
        game.AimEverywhere();
        strip.Add(game.Window.Picture());
        game.Maximise();
        game.AimEverywhere();
    }

    void Fight()
    {
        using var game = new Play(this, Gallery.Gallery.Pages["match"]);
        game.Until("the battle", static () => ClientMatchManager.GamePlaying && BotBrain.Instance is not null);
        game.World.Run(static () => BotBrain.Instance!.Enabled = false); // without a graphics card this may take long
        game.DropCard();
        game.Maximise();
        game.DropCard();
        game.TakeCard();
        // The window goes away while the button is still down. The game has to let go of the card
        // by itself, and only then is the button released; the last DropCard shows that cards can
        // still be played.
        game.Minimise();
        game.Until("an empty hand", static () => CardController.Instance is { DragExists: false });
        game.ReleaseMouse();
        game.DropCard();
        strip.Add(game.Window.Picture());
    }

    string Tool(string program, string package, params string[] words)
    {
        using var tool = Launch(program, package, words);
        // Read to the end before waiting: a tool that fills the pipe would otherwise never exit.
        var said = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        if (tool.ExitCode == 0) return said;
        // If the window manager has died, the tool's failure is most likely its consequence, so
        // that is told instead. In the constructor the manager is still null, and the message
        // names the package.
        throw new InvalidOperationException(manager is { HasExited: true } ? $"The window manager has ended, with {manager.ExitCode}."
            : $"{program} {string.Join(' ', words)} failed. Is the package {package} installed?");
    }

    Process Launch(string program, string package, params string[] words)
    {
        var start = new ProcessStartInfo(program, words) { RedirectStandardOutput = true, Environment = { ["DISPLAY"] = display.Name } };
        try
        {
            return Process.Start(start)!;
        }
        catch (Win32Exception)
        {
            // Process.Start throws this when the program cannot be found.
            throw new InvalidOperationException($"There is no {program}. Install the package {package}.");
        }
    }

    public void Dispose()
    {
        // The started process is dbus-run-session, and the window manager is its child, so the
        // whole tree has to go. The display goes last, because the manager runs on it.
        manager.Kill(entireProcessTree: true);
        manager.Dispose();
        display.Dispose();
    }

    /// <summary>A page in a window as players have it, and the hand on the mouse.</summary>
    sealed class Play : IDisposable
    {
        readonly DesktopBench desk;
        /// <summary>
        /// Where touches began, in the game's pixels, gathered in the input phase of each frame.
        /// Checks clear it before they click.
        /// </summary>
        readonly List<Vector2> taps = [];
        /// <summary>
        /// The window's number as xdotool prints it, handed back to it in later calls.
        /// </summary>
        readonly string id;

        /// <summary>
        /// An object initialiser sets Pause only after this has run, so the first frames here are
        /// never slowed.
        /// </summary>
        public Play(DesktopBench desk, Action<World> fill)
        {
            this.desk = desk;
            World.Logger.Written += static line =>
            {
                if (line.Level >= LogLevel.Warning) Console.WriteLine($"{line.Level}: {line.Text} {line.Error}");
            };
            Window = new(World, new() { Title = Title, Surroundings = WindowBackdrop.Draw });
            World.On(Phase.Input, () => taps.AddRange(World.Slot<Input>().Touches
                .Where(static touch => touch.Phase == TouchPhase.Began).Select(static touch => touch.Position)));
            World.Run(() =>
            {
                fill(World);
                SettingsInitializer.Show(QualityType.Low); // there may be no graphics card
            });
            // The search below waits until the window is visible, and no frames are drawn
            // meanwhile, so the window has to come up first.
            Frames(5);
            id = Mouse("search", "--sync", "--onlyvisible", "--name", $"^{Title}$").Split('\n')[0];
        }

        public World World { get; } = new(new() { IsHeadless = false }) { IsRealTime = true };
        public DesktopWindow Window { get; }

        /// <summary>Seconds that each frame takes longer.</summary>
        public double Pause { get; init; }

        string Mouse(params string[] words) => desk.Tool("xdotool", "xdotool", words);

        public void Frames(int count)
        {
            for (; count > 0; count--)
            {
                Window.Frame();
                Thread.Sleep(TimeSpan.FromSeconds(Pause));
            }
        }

        public void Until(string what, Func<bool> isSo)
        {
            // The condition is asked before any frame is drawn, so nothing is drawn if it already
            // holds. The continue leads to Frames(1) and the next look.
            for (var start = Stopwatch.GetTimestamp(); !World.Run(isSo); Frames(1))
            {
                if (Stopwatch.GetElapsedTime(start).TotalSeconds < Patience) continue;
                desk.strip.Add(Window.Picture());
                throw new InvalidOperationException($"Waited in vain for {what}.");
            }
        }

        /// <summary>The window's size as the system has it.</summary>
        Vector2 Size()
        {
            // The tool prints lines such as WIDTH=1366. The empty piece after the last line break
            // has no second part and is dropped; every other value must be a whole number.
            var facts = Mouse("getwindowgeometry", "--shell", id).Split('\n').Select(static line => line.Split('=')).Where(static fact => fact.Length == 2)
                .ToDictionary(static fact => fact[0], static fact => int.Parse(fact[1], CultureInfo.InvariantCulture));
            return new(facts["WIDTH"], facts["HEIGHT"]);
        }

        /// <summary>Moves the mouse to a point of the game, in its pixels, y up.</summary>
        void Point(Vector2 place)
        {
            // The game may fill only part of the window, so its offset is added, and y is turned
            // round because the mouse counts from the top. In a window of 1000x800 with the part
            // at (200, 0), the place (10, 20) becomes (210, 780).
            var part = DeviceProfile.Phone.Within(Size());
            var (x, y) = (part.X + place.X, Size().Y - part.Y - place.Y);
            Mouse("mousemove", "--window", id, $"{x:0}", $"{y:0}");
        }

        public void AimEverywhere()
        {
            var size = DeviceProfile.Phone.Within(Size()).Size;
            foreach (var share in (Vector2[])[new(0.02f, 0.01f), new(0.98f, 0.01f), new(0.5f, 0.5f), new(0.02f, 0.99f), new(0.98f, 0.99f)])
            {
                // The mouse goes to whole pixels, so the aim is rounded before the two are
                // compared.
                var aim = Vector2.Round(size * share);
                taps.Clear();
                Point(aim);
                Mouse("click", "1");
                // Press and release are both over before the next frame, and must still count as a
                // touch. A shift of up to two pixels is let pass.
                Until($"a click at {aim}", () => taps.Count > 0);
                if (Vector2.Distance(taps[0], aim) > 2) throw new InvalidOperationException($"Aimed at {aim} of {size}, got {taps[0]}.");
            }
        }

        public void SeeControls() => World.Run(() =>
        {
            var (person, screen) = (new Person(World), Screen.Current.Size);
            // Only buttons that can be used and reached are looked at, and only their centres. On
            // a screen 1000 wide, a centre at x = 1010 gives the smaller of 1010 and -10, which is
            // below zero.
            foreach (var button in Canvases.Current.All.SelectMany(static canvas => canvas.Self.GetAll<Button>())
                .Where(button => button.IsUsable && person.IsInReach(button)))
                if (person.Center(button.Box) is var at && (Vector2.Min(at, screen - at) is { X: < 0 } or { Y: < 0 }))
                    throw new InvalidOperationException($"{button.Self.Path} lies outside the window.");
        });

        /// <summary>A double click on the title, which also takes it back.</summary>
        public void Maximise()
        {
            var before = Size();
            // Eight pixels above the window's content lies the title bar that the window manager
            // draws.
            Mouse("mousemove", "--window", id, $"{before.X / 2:0}", "-8", "click", "--repeat", "2", "--delay", "60", "1");
            // Any other size will do, so this serves for growing and for shrinking.
            Until("the window's new size", () => Size() != before);
            Frames(3);
        }

        public void Minimise()
        {
            Mouse("windowminimize", id);
            // The game draws a few frames while it is minimised, so that it can notice and react.
            Frames(5);
            Restore();
        }

        void Restore()
        {
            Mouse("windowactivate", id);
            Until("the window before the others", static () => Screen.Current.HasFocus);
            var since = Stopwatch.GetTimestamp();
            // Waits by drawing frames instead of sleeping, so that the game follows the window
            // while it moves.
            Until("the window in its place", () => Stopwatch.GetElapsedTime(since).TotalSeconds > SecondsToFlyBack);
            Frames(5);
        }

        /// <summary>Uses other programs, and leaves the mouse where the game will be.</summary>
        public void ClickElsewhere()
        {
            var middle = World.Slot<Screen>().Size / 2;
            taps.Clear();
            Point(middle);
            // Minimising and clicking go out in one command, so no frame of the game comes between
            // them: the clicks fall when it may not yet know that it is hidden.
            Mouse("windowminimize", id, "click", "--repeat", "2", "--delay", "60", "1");
            Frames(5);
            // These clicks come after the game has had frames in which to notice.
            Mouse("click", "--repeat", "2", "--delay", "60", "1");
            Restore();
            // Checked only after Restore, whose frames would bring in any click that was kept
            // back.
            if (taps.Count > 0) throw new InvalidOperationException($"The game took a click elsewhere for one at {taps[0]}.");
        }

        /// <summary>Takes the first card that can be paid, and holds it over the field.</summary>
        public CardObj TakeCard()
        {
            // Counts the looks in a row at which the card lay where it lay before. Newly seen it
            // is 0, and it takes 11 more looks at the same place to pass 10; a move or a missing
            // card starts again.
            var (card, place, rests) = (default(CardObj), Vector2.Zero, 0);
            Until("a card that can be paid", () =>
            {
                card = CardController.Instance?.CardSlots.FirstOrDefault(static slot => slot is { IsGrey: false, Card: { } card } && Abilities.Of(card).IsUnit
                    && ClientEnergyController.MyClientEnergyController?.CurrentEnergy >= card.manaCost); // before the start none is grey
                var now = card is null ? Vector2.Zero : new Person(World).Center(card.Box);
                rests = card is not null && now == place ? rests + 1 : 0; // cards are dealt, and move up
                place = now;
                return rests > 10;
            });
            // The button stays down when this returns, so the caller has to release it. A few
            // frames let the game see the card over the field before that.
            Point(place);
            Mouse("mousedown", "1");
            Until("the card in the hand", static () => CardController.Instance!.DragExists);
            Point(World.Slot<Screen>().Size * new Vector2(0.3f, 0.45f));
            Frames(5);
            return card!;
        }

        public void ReleaseMouse()
        {
            Mouse("mouseup", "1");
            Frames(3);
        }

        public void DropCard()
        {
            var slot = TakeCard();
            // Remembered before the release, because the slot stays and gets another card once
            // this one is played; a card that was refused would stay in it, and Until would fail.
            var card = slot.Card;
            ReleaseMouse();
            Until("the next card in the place of the one that was played", () => slot.Card != card);
        }

        public void Dispose() => Window.Dispose();
    }
}
