/*
 * Drives the real menu with a simulated finger and collects faults instead of stopping at the
 * first one. Run starts the game, then calls Walk, PileUp and StartCapture as the "only" argument
 * allows, saves the pictures, and has Tell throw if any fault was found. Walk hands each screen to
 * Visit, which opens it, lets Next pick a button, lets Try tap it, and opens the screen afresh
 * before the next one. The field place says where the finger is, and must be set before anything
 * happens there, because Hear puts it before each error of the log.
 */
using Engine.Interface;
using Game.Look;
using GameCore.Multiplayer;
using GameCore.UI;
using PopupSystem;
using VelnorHttpService;

namespace Workbench.Play;

/// <summary>
/// A scripted finger walks through all pages and popups of the menu and taps every button that it sees. It tells of
/// faults in the log, of words that leave their place, and of buttons that do nothing. Then it opens the popups at random,
/// one over the other, and tells of each that is open and can't be reached.
/// </summary>
sealed class TourBench(PlayedGame game)
{
    /// <summary>
    /// Seconds between a tap and the first look at its effect, and between the further looks.
    /// </summary>
    const double AfterTap = 0.45;
    const string AtRandom = "random";

    /// <summary>
    /// Sets, so that a fault which shows up again at the same place is told once; sorted, so that
    /// the lists of two runs can be compared.
    /// </summary>
    readonly SortedSet<string> faults = [], toCome = [], tapped = [];
    /// <summary>
    /// Hear writes notice while the world runs; Try empties it before a tap and reads it
    /// afterwards.
    /// </summary>
    string place = "", notice = "";

    Person Person => game.Person;
    World World => game.World;

    public static void Run(Arguments arguments)
    {
        using var game = new PlayedGame(arguments);
        var tour = new TourBench(game);
        // Attached before the game starts, so errors of the start are caught as well; they carry
        // an empty place.
        game.World.Logger.Written += tour.Hear;
        game.World.Run(() =>
        {
            PlayBench.TakeOwnBackend(isNew: false);
            VelnorHttpService.LocalBackend.Current.StartTrophies = 450;
            if (arguments["language"] is { } language) Texts.Current.Locale = language;
        });
        GameProgram.Start(game.World);
        game.Person.WaitForMenu();
        // Set once more when the menu stands, so that the tour has the wanted language whatever
        // the start has chosen.
        if (arguments["language"] is { } chosen) game.World.Run(() => Texts.Current.Locale = chosen);
        game.Person.Wait(6);
        try
        {
            var only = arguments["only"];
            // Without "only" all three parts run. "random" leaves just the pile of popups, and any
            // other word is taken for the name of the one popup that Walk visits.
            if (only != AtRandom) tour.Walk(only);
            if (only is null or AtRandom) tour.PileUp(new((int)arguments.Number("seed", 1)));
            if (only is null) tour.StartCapture();
        }
        finally
        {
            game.Save();
        }
        tour.Tell();
    }

    void Hear(LogLine line)
    {
        if (line.Level == LogLevel.Error) faults.Add($"{place}: {line.Text}");
        // Try cuts this same beginning off by its length, so the two texts must stay alike.
        if (line.Text.StartsWith("There is nothing yet behind ", StringComparison.Ordinal)) notice = line.Text;
    }

    void Walk(string? only)
    {
        for (var page = 0; page < 5 && only is null; page++)
        {
            var at = page;
            Visit($"page {page}", () => UIFitAndSlideController.Instance.ButtonClicked(at), () => UIFitAndSlideController.Instance.screenPanels[at].Self);
        }
        // Opens the home page but searches only the top bar for buttons, which is why the bar gets
        // a visit of its own.
        if (only is null) Visit("bar", () => UIFitAndSlideController.Instance.ButtonClicked(UIFitAndSlideController.Home), () => TopBarManager.Instance.Self);
        foreach (var popup in PopupTemplates.All)
            if (only is null || only == popup.Name)
                Visit(popup.Name, popup.ShowSample, () => PopupManager.Instance!.GetActivePopups().Find(open => open.PanelName == popup.Name)?.Self);
    }

    /// <summary>People open one popup from the other, and come back to those that they have seen before.</summary>
    void PileUp(Random random)
    {
        Open(static () => { });
        // Each popup stands in the order twice, so that it is also opened after it has been seen
        // before. The seed fixes both this order and the choices below, so a run can be repeated.
        var order = PopupTemplates.All.Concat(PopupTemplates.All).ToArray();
        random.Shuffle(order);
        var before = "the menu";
        foreach (var popup in order)
        {
            place = $"{popup.Name} over {before}";
            // One that is still open further down is closed first, so that it is shown anew.
            Close(popup.Name);
            World.Run(popup.ShowSample);
            Expect(popup.Name);
            game.Shoot();
            before = popup.Name;
            // Half of the popups stay open, and the pile grows. The others are closed at once, and
            // then the one that comes to the front must be in reach.
            if (random.Next(2) == 0) continue;
            Close(popup.Name);
            // Nothing is open any more, so there is nothing to expect.
            if (World.Run(Front) is not { } next) continue;
            place = $"{next} behind {popup.Name}, which was closed";
            Expect(next);
        }

        static string? Front() => PopupManager.Instance!.GetActivePopups().FindLast(static popup => popup.IsOpen)?.PanelName;

        void Close(string popup)
        {
            if (!World.Run(() => PopupManager.Instance!.GetPopupPanel(popup)!.IsActive)) return;
            World.Run(() => PopupManager.Instance!.ClosePopup(popup));
            Person.Wait(0.4);
        }
    }

    /// <summary>A popup is there when a finger meets it.</summary>
    void Expect(string popup)
    {
        // Steps the world until the popup is in reach, for three seconds at most. Being late is
        // noted as a fault and doesn't end the tour.
        for (var end = World.Time.RealNow + 3; !Person.Sees(IsInReach); Person.Step())
        {
            if (World.Time.RealNow < end) continue;
            faults.Add($"{place}: it can't be reached");
            return;
        }
        Person.Wait(0.3);

        // One part that the finger can reach is enough; the rest may be covered.
        bool IsInReach() => PopupManager.Instance!.GetPanelInstance(popup) is { IsOpen: true } panel
            && panel.Self.GetAll<Graphic>().Exists(part => Person.IsInReach(panel.Self, part.Box));
    }

    /// <summary>The events page leads to a battle for sites.</summary>
    void StartCapture()
    {
        // Comes last in the tour, since it leaves the menu for a battle and doesn't return.
        Open(static () => UIFitAndSlideController.Instance.ButtonClicked(UIFitAndSlideController.Events));
        Person.Tap("Capture");
        Person.WaitForScene(BattleScene.Name);
        Person.WaitFor("the capture battle", static () => SceneSetupManager.CurrentInstance.StartGameSetupCompleted, 40);
        if (Person.Sees(static () => GameModeManager.CurrentGameMode != GameMode.CaptureArea)) faults.Add("The events page leads to another battle.");
        Person.Wait(3);
        game.Shoot();
    }

    /// <summary>Opens a screen, looks at it, and tries each of its buttons from there.</summary>
    void Visit(string name, Action open, Func<SceneObject?> screen)
    {
        place = name;
        Open(open);
        Person.Wait(0.8);
        game.Shoot();
        World.Run(() => faults.UnionWith(ScreenCheck.Faults().Select(fault => $"{place}: {fault}")));
        var known = new HashSet<string>();
        // Ends because Next adds the kind of each button it returns to known. The screen is opened
        // again after each try, as the tap may have led anywhere.
        while (Next(screen, known) is { } button)
        {
            Try(button);
            Open(open);
        }
    }

    void Open(Action open)
    {
        // Every opening begins from the same state: the main scene, with all popups closed.
        ComeBack();
        World.Run(CloseAll);
        Person.Wait(0.3);
        World.Run(() =>
        {
            // A screen that fails to open is a fault like others. The second line of the stack
            // trace is added, if there is one, to show where it came from.
            try
            {
                open();
            }
            catch (Exception error)
            {
                faults.Add($"{place}: {error.Message} {error.StackTrace?.Split('\n').ElementAtOrDefault(1)?.Trim()}");
            }
        });
        Person.Wait(0.6);
    }

    /// <summary>Some buttons lead out of the menu.</summary>
    void ComeBack()
    {
        if (Person.Sees(() => World.Scenes.Active.Name == MainScene.Name)) return;
        // A scene that is still loading is awaited first, and only then is the menu loaded over
        // it.
        Person.WaitFor("the next scene", () => World.Scenes.Active.Name != LoadingScene.Name, 30);
        World.Run(static () => GameCore.AdressableManagement.AddressableManager.LoadScene(MainScene.Name));
        Person.WaitForMenu();
        Person.Wait(3);
    }

    static void CloseAll()
    {
        MatchmakingManager.Instance?.CancelMatchmaking();
        var popups = PopupManager.Instance!;
        foreach (var item in PopupPanels.Instance.popupPanels.Where(static item => item.IsActive)) popups.ClosePopup(item.Name);
    }

    /// <summary>A button that can be seen and touched, and has not been tried. Equal ones of a list are one.</summary>
    Button? Next(Func<SceneObject?> screen, HashSet<string> known)
    {
        Button? next = null;
        // The order of the conditions matters: known.Add stands last, so a button that is out of
        // reach now isn't marked and can still be tried later. "Battle" and "Capture" are left
        // out; StartCapture taps the latter.
        World.Run(() => next = screen()?.GetAll<Button>().Find(button =>
            button.IsUsable && button.Self.Name is not ("Battle" or "Capture") && Person.IsInReach(button) && known.Add(Kind(button))));
        return next;
    }

    /// <summary>
    /// Two levels of parents and the name, without digits: "List/Item12/Buy" and "List/Item3/Buy"
    /// both become "List/Item/Buy", and only the first is tapped.
    /// </summary>
    static string Kind(Button button)
    {
        var parent = button.Self.Parent;
        return string.Concat($"{parent?.Parent?.Name}/{parent?.Name}/{button.Self.Name}".Where(static letter => !char.IsDigit(letter)));
    }

    void Try(Button button)
    {
        // Read before the tap, which may destroy the button.
        var name = "";
        World.Run(() => name = button.Self.Path);
        var still = Look();
        Person.Wait(0.25);
        var before = Look();
        // What differs between two looks before the tap moves by itself. It is left out of the
        // comparison, or else an animation would pass for the effect of the button.
        var restless = before.Where(seen => !still.TryGetValue(seen.Key, out var old) || old != seen.Value).Select(static seen => seen.Key).ToHashSet();
        notice = "";
        Person.Tap(button);
        Person.Wait(AfterTap);
        tapped.Add(name);
        if (notice.Length > 0) toCome.Add($"{name[(name.LastIndexOf('/') + 1)..]} ({notice["There is nothing yet behind ".Length..]})");
        // Six more waits after the first: 7 times 0.45, so about 3.2 seconds, before the button
        // counts as one that does nothing.
        var patience = 6;
        while (IsSame(Look()))
        {
            if (patience-- == 0)
            {
                faults.Add($"{place}: {name} does nothing");
                return;
            }
            Person.Wait(AfterTap);
        }

        // A part that is added or gone changes the count, and a restless part matters only in this
        // way.
        bool IsSame(Dictionary<SceneObject, (Vector2, string)> after) => after.Count == before.Count
            && before.All(seen => restless.Contains(seen.Key) || after.TryGetValue(seen.Key, out var now) && now == seen.Value);
    }

    /// <summary>What there is to see, without what lies on the button itself.</summary>
    Dictionary<SceneObject, (Vector2, string)> Look()
    {
        // Centers are divided by 4 and rounded, so that tiny shifts don't count as an effect.
        // Pictures under a ButtonFace are skipped, because a button that merely looks pressed has
        // done nothing, but its text stays, since a new label is an answer.
        var seen = new Dictionary<SceneObject, (Vector2, string)>();
        World.Run(() =>
        {
            foreach (var canvas in Canvases.Current.All)
                foreach (var graphic in canvas.Self.GetAll<Graphic>())
                    if (graphic.Self.GetAbove<ButtonFace>() is null || graphic is Text)
                        seen[graphic.Self] = (
                            Vector2.Round(Person.Center(graphic.Box) / 4),
                            (graphic as Text)?.Value ?? $"{graphic.Color}{(graphic as Image)?.Sprite?.Name}");
        });
        return seen;
    }

    void Tell()
    {
        Console.WriteLine($"{tapped.Count} buttons were tapped.");
        if (toCome.Count > 0) Console.WriteLine($"Still to come: {string.Join(", ", toCome)}");
        if (faults.Count > 0) throw new InvalidOperationException(string.Join('\n', faults));
        Console.WriteLine("Nothing is wrong.");
    }
}
