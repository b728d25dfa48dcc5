using GameStateSystem;
using Models;
using static Models.GameState;

namespace Foundation;

public sealed class StatePanel : AutoStateSingleton<StatePanel>
{
    protected override void OnEnteredState(GameState state) { }
    protected override void OnExitedState(GameState state) { }
    public override void OnStateChanged(GameState state) { }
}

public sealed class StateMusic : StateListenerScriptableSingleton<StateMusic>
{
    public int Entered;
    public override void OnEnterState(GameState state) => Entered++;
}

public class GameStateTests : TestWorld
{
    readonly List<string> calls = [];

    sealed class Listener(string name, GameStateTests test) : StateListenerScenelet
    {
        public Action? Changing;

        public override void OnEnterState(GameState state) => Note("enter", state);
        public override void OnExitState(GameState state) => Note("exit", state);

        public override void OnStateChanged(GameState state)
        {
            Note("change", state);
            Changing?.Invoke();
        }

        void Note(string what, GameState state) =>
            test.calls.Add($"{name} {what} {state} in {GameStateManager.Instance!.CurrentGameState}");
    }

    Listener Add(string name, params GameState[] states)
    {
        var listener = new Listener(name, this) { activeGameStates = [.. states] };
        world.Spawn(new SceneObject(name) { listener });
        return listener;
    }

    void Change(GameState state) => world.Run(() => GameStateManager.Instance!.ChangeGameState(state));

    void Expect(params string[] expected)
    {
        Assert.Equal(expected, calls);
        calls.Clear();
    }

    [Fact]
    public void States_end_then_all_hear_of_the_change_then_states_begin()
    {
        Change(MenuState);
        Add("A", MenuState);
        Add("B", MenuState, LoadingState);
        Add("C", LoadingState);
        Expect("A enter MenuState in MenuState", "B enter MenuState in MenuState");
        world.Run(() => GameStateManager.OnGameStateChanged += state => calls.Add($"event {state}"));
        Change(LoadingState);
        Expect("A exit MenuState in MenuState",
            "A change LoadingState in MenuState", "B change LoadingState in MenuState",
            "C change LoadingState in MenuState", "C enter LoadingState in MenuState", "event LoadingState");
        Change(LoadingState);
        Expect("A change LoadingState in LoadingState", "B change LoadingState in LoadingState",
            "C change LoadingState in LoadingState", "event LoadingState");
    }

    [Fact]
    public void Who_comes_during_a_round_counts_from_the_next_one_on()
    {
        var first = Add("A", LevelState);
        first.Changing = () => Add("B", MenuState);
        Change(MenuState);
        Expect("A change MenuState in InitializeState", "B enter MenuState in InitializeState");
    }

    [Fact]
    public void Listeners_are_copies_and_the_destroyed_fall_silent()
    {
        var listener = Add("A");
        world.Run(() => GameStateManager.Instance!.SubscribeStateListener(listener));
        Change(MenuState);
        Assert.Equal(2, calls.Count);
        world.Run(() => GameStateManager.Instance!.UnSubscribeStateListener(listener));
        Change(MenuState);
        Assert.Equal(3, calls.Count);
        listener.Self.Destroy();
        Change(MenuState);
        Assert.Equal(3, calls.Count);
    }

    [Fact]
    public void A_listener_that_fails_stops_the_change()
    {
        Add("A").Changing = () => throw new InvalidOperationException("broken");
        Assert.Throws<InvalidOperationException>(() => Change(MenuState));
        world.Run(() => Assert.Equal(InitializeState, GameStateManager.Instance!.CurrentGameState));
    }

    [Fact]
    public void A_scene_declares_its_state_and_a_listener_may_start_switched_off()
    {
        world.Spawn(new SceneObject { new GameStateChanger { newState = LevelState } });
        var listener = new Listener("A", this) { activeGameStates = [LevelState], StartDisabled = true };
        var home = world.Spawn(new SceneObject { listener });
        Expect("A enter LevelState in LevelState");
        Assert.False(home.Active);
    }

    [Fact]
    public void A_state_single_instance_is_published_while_its_state_lasts() => world.Run(() =>
    {
        var first = new StatePanel { activeGameStates = [MenuState] };
        var second = new StatePanel { activeGameStates = [MenuState] };
        world.Spawn(new SceneObject { first });
        Assert.False(StatePanel.InstanceExists);
        Change(MenuState);
        Assert.Same(first, StatePanel.Instance);
        world.Spawn(new SceneObject { second });
        Assert.True(second == null);
        Assert.Equal(new LogLine(LogLevel.Error, "[StatePanel]: Not null, destroy"), log[^1]);
        Change(LoadingState);
        Assert.False(StatePanel.InstanceExists);
        first.Self.Destroy();
        Assert.Equal("Instance ofFoundation.StatePanel", StatePanel.Instance.Self.Name);
    });

    [Fact]
    public void A_settings_asset_listens_until_it_is_unloaded() => world.Run(() =>
    {
        world.DefineSettings<StateMusic>();
        var music = StateMusic.Instance;
        music.activeGameStates = [MenuState];
        music.SubscribeListener();
        Change(MenuState);
        StateMusic.Reload();
        Change(LoadingState);
        Change(MenuState);
        Assert.Equal(1, music.Entered);
    });
}
