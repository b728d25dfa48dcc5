using CameraSystem;
using Engine.Interface;
using GameCore.Multiplayer;
using GameCore.Tutorial;
using VelnorHttpService;

namespace Game.Tests.CardPlay;

/// <summary>A match against the game itself, played with a finger. There is no window, only what it would show.</summary>
public sealed class Battle : IDisposable
{
    public const int Own = 2;

    readonly GameMode mode;
    readonly bool isSecond;
    readonly TutorialTypes? lesson;

    public Battle(GameMode mode = GameMode.Clash, bool isSecond = false) : this(null, mode, isSecond) { }

    /// <summary>A match in which a newcomer is taught.</summary>
    public Battle(TutorialTypes lesson) : this(lesson, GameMode.Clash, isSecond: false) { }

    Battle(TutorialTypes? lesson, GameMode mode, bool isSecond)
    {
        (this.lesson, this.mode, this.isSecond) = (lesson, mode, isSecond);
        World.Logger.Written += line => Lines.Add($"{line.Level}: {line.Text}{line.Error}");
        World.Slot<Screen>().Size = new(1080, 1920);
        World.Run(() => GameProgram.Define(World));
        Enter();
    }

    public World World { get; } = new(new() { IsHeadless = false, Seed = 1, StartUtc = DateTime.UnixEpoch });
    public List<string> Lines { get; } = [];
    public CardController Hand => Ask(() => CardController.Instance!);
    public ClientEnergyController Energy => Ask(() => ClientEnergyController.MyClientEnergyController!);

    Input Finger => World.Slot<Input>();

    public void Enter()
    {
        World.Run(() =>
        {
            TutorialManager.CurrentTutorial = lesson;
            if (lesson is null) PracticeMatch.Start("Mara", 432, mode, isSecond);
            else TutorialManager.EnterTutorial();
        });
        Until(() => ClientMatchManager.InstanceExists && SceneSetupManager.CurrentInstance.StartGameSetupCompleted
            && ClientEnergyController.BothClientEnergyControllersInitialized);
        Advance(0.1);
    }

    /// <summary>Files are read in real time, however fast the world goes.</summary>
    public void Until(Func<bool> isThere)
    {
        for (var frames = 0; !Ask(isThere); frames++)
        {
            if (frames > 3000) throw new TimeoutException(string.Join('\n', Lines));
            Step();
            Thread.Sleep(2);
        }
    }

    public T Ask<T>(Func<T> question) => World.Run(question);

    void Step()
    {
        World.Frame(1 / 60.0);
        Finger.EndFrame();
    }

    public void Advance(double seconds)
    {
        for (var end = World.Time.RealNow + seconds; World.Time.RealNow < end;) Step();
    }

    public void SetEnergy(int energy)
    {
        World.Run(() => ServerEnergyController.GetControllerByTeamID(Own)!.SetEnergy(energy));
        Advance(0.05);
    }

    public static readonly Vector3 OwnGround = new(0, 0, -6);

    public Vector2 On(Vector3 place) => Ask(() =>
    {
        var seen = CameraManager.Instance.MainCamera!.WorldToScreen(place);
        return new Vector2(seen.X, seen.Y);
    });

    public Vector2 On(CardObj slot)
    {
        var center = slot.Self.ToWorld(new(slot.Box.Area.Center, 0));
        return new(center.X, center.Y);
    }

    /// <summary>A button that can be seen and pressed.</summary>
    public Button? Button(string name) => Ask(() =>
    {
        foreach (var scene in World.Scenes.All)
            foreach (var root in scene.Roots)
                if (root.GetAll<Button>().Find(button => button.Self.Name == name && button.IsUsable) is { } found) return found;
        return null;
    });

    public void Tap(string button)
    {
        Until(() => Button(button) is not null);
        Advance(0.4);
        var box = Button(button)!.Box;
        var center = box.Self.ToWorld(new(box.Area.Center, 0));
        Tap(new Vector2(center.X, center.Y));
    }

    public void Press(Vector2 at)
    {
        Finger.Press(at);
        Step();
    }

    public void Move(Vector2 to)
    {
        Finger.Move(to);
        Step();
    }

    public void Release()
    {
        Finger.Release();
        Step();
    }

    public void Tap(Vector2 at)
    {
        Press(at);
        Step();
        Release();
    }

    public void Drag(CardObj slot, Vector2 to)
    {
        Press(On(slot));
        Move(to);
        Move(to + Vector2.One);
        Release();
    }

    /// <summary>The units that the player has on the field, buildings of the match left out.</summary>
    public List<string> OwnUnits => Ask(() => (ServerUnitManager.Instance.GetTeamUnits(Own)?.AllUnits ?? [])
        .Select(unit => unit.Name.Replace("(Clone)", "")).Where(name => name is not ("TowerBlue" or "BaseBlue")).ToList());

    public void Dispose() => World.Dispose();
}
