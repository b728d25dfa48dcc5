namespace Units.Brains;

/// <summary>
/// Decides what a unit does, on the server: of all states that want to be entered the one with the highest priority
/// wins, and plays its actions one after the other. A parallel state plays its own beside them.
/// </summary>
public sealed class StateBrain : Scenelet
{
    /// <summary>Writes every transition to the log.</summary>
    public bool debug;
    public required State startState;
    public List<State> States = [];
    public State? parallelState;

    bool _isSetup, _hasParallelState;

    /// <summary>None before the first tick.</summary>
    public State? CurrentState { get; private set; }
    public bool DoDebug => debug;

    /// <summary>One tick.</summary>
    public void FixedUpdateBrain()
    {
        if (!_isSetup) SetupBrain();
        OnStateStay();
        CheckStateEnterRequests();
        CheckStateExitRequests();
        TickState();
        TickParralelState();
    }

    public void SetupBrain()
    {
        _hasParallelState = parallelState is { ActionPacks.Count: > 0 };
        InitalizeStatesAndActions();
        ChangeState(startState);
        StartParallelState();
        _isSetup = true;
    }

    /// <summary>
    /// States and actions of one kind share a controller, which keeps the settings of the first of them.
    /// </summary>
    public void InitalizeStatesAndActions()
    {
        startState.FetchController(this);
        foreach (var state in States) state.FetchController(this);
        if (_hasParallelState) parallelState!.FetchController(this);
    }

    public void OnStateStay() => CurrentState?.OnStateStay();

    public void CheckStateEnterRequests()
    {
        if (CheckHighPriorityEnterRequest is { } wish && wish.Priority > CurrentState!.Priority) ChangeState(wish);
    }

    public void CheckStateExitRequests()
    {
        if (CurrentState!.WantsToExit() && CheckHighPriorityEnterRequest is { } next) ChangeState(next);
    }

    /// <summary>
    /// The first state with the highest priority among those that want to be entered. The others are not even asked:
    /// a state that is asked looks for a target, and remembers it.
    /// </summary>
    public State? CheckHighPriorityEnterRequest
    {
        get
        {
            State? best = null;
            foreach (var state in States)
                if ((best is null || state.Priority > best.Priority) && state.WantsToEnter()) best = state;
            if (best is null && debug)
                World.Logger.Error($"StateBrain of {Name} missing a default state, Please add one !");
            return best;
        }
    }

    public void ChangeState(State state)
    {
        if (CurrentState is { } last)
        {
            Note(this, "Exit State", last.StateObject.Name);
            last.ExitState();
        }
        CurrentState = state;
        Note(this, "Enter State", state.StateObject.Name);
        state.EnterState();
    }

    public void TickState() => CurrentState?.Tick(Network.TickSeconds);

    public void TickParralelState()
    {
        if (_hasParallelState) parallelState!.Tick(Network.TickSeconds);
    }

    public void StartParallelState()
    {
        if (_hasParallelState) parallelState!.EnterState();
    }

    /// <summary>Breaks off what the unit does. It stays in its state, and goes on when its brain ticks again.</summary>
    public void ExitState() => CurrentState?.ExitState();

    public void EnterStateAfterStun()
    {
        if (_isSetup) ChangeState(startState);
    }

    internal void Note(Scenelet who, string what, string which)
    {
        if (debug) World.Logger.Info($"{who.Name} {what} {which}");
    }
}
