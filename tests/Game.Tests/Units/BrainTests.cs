using Units.Brains;
using Action = Units.Brains.Action;

namespace Game.Tests.Units;

public class BrainTests : TestWorld
{
    readonly List<string> told = [];

    // One kind of state and of action for each letter, since a unit has one controller for each kind.
    abstract class Letter;
    sealed class A : Letter;
    sealed class B : Letter;
    sealed class C : Letter;

    sealed class Wish<T> : StateObject<Asked<T>> where T : Letter
    {
        public override string Name => typeof(T).Name;
        public required List<string> Told;
        public bool Enters, Exits;
    }

    sealed class Asked<T> : StateController where T : Letter
    {
        Wish<T> wish = null!;

        public override void InitalizeState(StateObject so, State state) => wish = (Wish<T>)so;
        public override bool CheckStateEnterCondition() => Tell("?", wish.Enters);
        public override bool CheckStateExitCondition() => wish.Exits;
        public override void OnStateEnter() => Tell("+", true);
        public override void OnStateExit() => Tell("-", true);

        bool Tell(string what, bool answer)
        {
            wish.Told.Add(wish.Name + what);
            return answer;
        }
    }

    sealed class Deed<T> : ActionObject<Doing<T>> where T : Letter
    {
        public required List<string> Told;
    }

    sealed class Doing<T> : ActionController where T : Letter
    {
        Deed<T> deed = null!;

        public override void Initialize(ActionObject ao) => deed = (Deed<T>)ao;
        public override void OnActionStart() => deed.Told.Add($"{typeof(T).Name} starts");
        public override void OnActionEnd() => deed.Told.Add($"{typeof(T).Name} ends");
        public override void OnActionInterrupt() => deed.Told.Add($"{typeof(T).Name} breaks off");
    }

    Action Do<T>(float seconds = 0) where T : Letter => new(new Deed<T> { Told = told }) { Duration = seconds };

    State Want<T>(int priority, bool enters = true, bool exits = false, params List<Action> actions) where T : Letter =>
        new(new Wish<T> { Told = told, Enters = enters, Exits = exits })
        {
            Priority = priority, ActionPacks = actions.Count == 0 ? [] : [new("pack", actions)],
        };

    StateBrain Think(State start, params List<State> states)
    {
        var brain = new StateBrain { startState = start, States = states };
        world.Spawn(new SceneObject("Thinker") { brain });
        return brain;
    }

    void Tick(StateBrain brain, int times = 1)
    {
        for (var i = 0; i < times; i++) world.Run(brain.FixedUpdateBrain);
    }

    [Fact]
    public void Of_equal_wishes_the_first_wins_and_the_others_are_not_asked()
    {
        var (a, b, c) = (Want<A>(1), Want<B>(2), Want<C>(2));
        var brain = Think(a, a, b, c);
        Tick(brain);
        Assert.Same(b, brain.CurrentState);
        Assert.Equal(["A+", "A?", "B?", "A-", "B+"], told);
        told.Clear();
        Tick(brain); // an equal wish does not replace the state
        Assert.Equal(["A?", "B?"], told);
    }

    [Fact]
    public void A_state_that_wants_to_leave_and_to_enter_begins_anew()
    {
        var a = Want<A>(0, exits: true, actions: [Do<A>(1), Do<B>(1)]);
        var brain = Think(a, a);
        Tick(brain);
        Assert.Equal(["A+", "A starts", "A?", "A?", "A breaks off", "A-", "A+", "A starts"], told);
    }

    [Fact]
    public void Actions_without_duration_are_played_once_in_a_tick()
    {
        var (a, loops) = (Want<A>(0, actions: [Do<A>(), Do<B>(), Do<C>()]), 0);
        a.OnActionPackLoopCompleted += () => loops++;
        var brain = Think(a, a);
        Tick(brain);
        told.Clear();
        loops = 0;
        Tick(brain);
        Assert.Equal(["A?", "A ends", "B starts", "B ends", "C starts", "C ends", "A starts"], told);
        Assert.Equal(1, loops);
    }

    [Fact]
    public void Time_beyond_an_actions_end_is_not_carried_over()
    {
        var a = Want<A>(0, actions: [Do<A>(0.03f), Do<B>(0.03f)]);
        var brain = Think(a, a);
        Tick(brain, 3);
        Assert.DoesNotContain("B ends", told);
        Tick(brain);
        Assert.Contains("B ends", told);
    }

    [Fact]
    public void A_parallel_state_acts_beside_the_others_if_it_has_something_to_do()
    {
        var (a, b) = (Want<A>(0), Want<B>(0, actions: [Do<B>(0.02f)]));
        var brain = Think(a, a);
        brain.parallelState = b;
        Tick(brain, 2);
        Assert.Same(a, brain.CurrentState);
        Assert.Equal(["A+", "B+", "B starts", "A?", "B ends", "B starts", "A?", "B ends", "B starts"], told);

        told.Clear();
        brain = Think(a, a);
        brain.parallelState = Want<B>(0);
        Tick(brain);
        Assert.DoesNotContain("B+", told);
    }

    [Fact]
    public void States_of_one_kind_share_the_settings_of_the_first()
    {
        var (first, second) = (Want<A>(0, enters: true), Want<A>(5, enters: false));
        var brain = Think(first, first, second);
        Tick(brain);
        Assert.Same(second, brain.CurrentState);
    }

    [Fact]
    public void A_stun_breaks_off_and_leads_back_to_the_start()
    {
        var (a, b) = (Want<A>(0), Want<B>(1, actions: [Do<B>(1)]));
        var brain = Think(a, a, b);
        world.Run(brain.EnterStateAfterStun); // before its first tick there is nothing to break off
        Tick(brain);
        told.Clear();
        world.Run(brain.ExitState);
        Assert.Same(b, brain.CurrentState);
        world.Run(brain.EnterStateAfterStun);
        Assert.Same(a, brain.CurrentState);
        Assert.Equal(["B breaks off", "B-", "B breaks off", "B-", "A+"], told);
    }
}
