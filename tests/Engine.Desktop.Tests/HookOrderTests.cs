namespace Engine.Desktop.Tests;

[Collection("window")]
public class HookOrderTests
{
    /// <summary>Notes its hooks; some of them change the scene, as a game's do.</summary>
    sealed class Witness(string name, List<string> calls) : Scenelet
    {
        int updates;

        void Note(string hook) => calls.Add($"{World.Time.Frame} {name} {hook}");

        protected override void OnCreated() => Note("created");
        protected override void OnEnabled() => Note("enabled");
        protected override void OnFixedStep() => Note("step");
        protected override void OnLateUpdate() => Note("late");
        protected override void OnDisabled() => Note("disabled");
        protected override void OnDestroyed() => Note("destroyed");
        protected override void OnQuit() => Note("quit");

        protected override void OnStart()
        {
            Note("start");
            StartRoutine(Blink());
            Delay(0.1, () =>
            {
                Note("delayed");
                Enabled = true;
            });
        }

        protected override void OnUpdate()
        {
            Note("update");
            if (++updates == 5) World.Spawn(new SceneObject { new Witness($"{name}'", calls) });
            if (updates == 12) Self.Destroy();
        }

        IEnumerator<Wait> Blink()
        {
            yield return Wait.Seconds(0.05);
            Note("routine");
            Enabled = false;
            yield return Wait.Frame;
        }
    }

    static List<string> Log(Action<World> run)
    {
        var calls = new List<string>();
        using (var world = new World())
        {
            world.Scenes.Define("Witnesses", () =>
            [
                new SceneObject { new Witness("a", calls), new SceneObject { new Witness("b", calls) } },
                new SceneObject { new Witness("c", calls) },
            ]);
            world.Scenes.Load("Witnesses");
            run(world);
        }
        return calls;
    }

    [Fact]
    public void A_scene_lives_the_same_life_with_and_without_a_window()
    {
        var headless = Log(world =>
        {
            for (var frame = 0; frame < 60; frame++) world.Frame(1 / 60.0);
        });
        var windowed = Log(world =>
        {
            using var window = new DesktopWindow(world, new() { Size = (300, 500), IsHidden = true });
            window.Picture(1);
        });
        Assert.Equal(headless, windowed);
        Assert.Contains("1 a created", headless);
        Assert.Contains(headless, line => line.EndsWith("a'' destroyed"));
    }
}
