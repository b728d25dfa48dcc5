namespace Units.Brains;

/// <summary>Actions that follow one another.</summary>
public sealed record ActionPack(string ActionPackName, List<Action> Actions);

/// <summary>
/// A state of one unit: what makes the unit enter and leave it, and what it does meanwhile. The actions of its packs
/// are played in turn, again and again; each state begins with the first.
/// </summary>
public sealed class State(StateObject stateObject)
{
    public StateController? Controller { get; private set; }
    public StateBrain? Brain { get; private set; }
    public StateBrain? StateBrain => Brain;

    /// <summary>All packs have been played once.</summary>
    public event System.Action? OnActionPackLoopCompleted;

    public StateObject StateObject => stateObject;
    public List<ActionPack> ActionPacks = [];
    public int Priority;

    const float Tolerance = 1e-4f; // many small ticks don't quite add up

    ActionPack? _currentActionPack;
    Action? _currentAction;
    Action? _instantActionLoopStart; // where this tick's changes of action began
    int _actionPackIndex, _actionIndex;
    float _time;

    internal void FetchController(StateBrain owner)
    {
        Brain = owner;
        Controller = stateObject.ControllerOf(owner.Self) as StateController;
        if (Controller is null)
        {
            Controller = owner.Self.Add(stateObject.CreateController());
            Controller.InitalizeState(stateObject, this);
        }
        foreach (var pack in ActionPacks)
            foreach (var action in pack.Actions) action.FetchController(owner);
    }

    public bool WantsToEnter() => Controller!.CheckStateEnterCondition();
    public bool WantsToExit() => Controller!.CheckStateExitCondition();
    public void OnStateStay() => Controller!.OnStateStay();

    public void EnterState()
    {
        ResetState();
        Controller!.OnStateEnter();
        StartFirstAction();
    }

    public void ExitState()
    {
        _currentAction?.ActionInterrupt();
        Controller!.OnStateExit();
    }

    public void ResetState()
    {
        (_time, _actionPackIndex, _actionIndex) = (0, 0, 0);
        (_currentActionPack, _currentAction) = (null, null);
    }

    public void StartFirstAction()
    {
        if (ActionPacks.Count == 0) return;
        _currentActionPack = ActionPacks[0];
        if (_currentActionPack.Actions.Count > 0) ChangeAction(_currentActionPack.Actions[0]);
    }

    public void Tick(float tick)
    {
        _time += tick;
        _instantActionLoopStart = null;
        CheckActionChange();
    }

    /// <summary>Goes on to the next action when this one has lasted long enough. Only attacks can be sped up.</summary>
    public void CheckActionChange()
    {
        if (_currentAction is null) return;
        if (_time >= _currentAction.Duration * Controller!.DurationScale - Tolerance) NextAction();
    }

    public void NextAction()
    {
        if (++_actionIndex == _currentActionPack!.Actions.Count)
        {
            var completed = _currentActionPack;
            (_actionIndex, _actionPackIndex) = (0, _actionPackIndex + 1);
            if (_actionPackIndex == ActionPacks.Count)
            {
                _actionPackIndex = 0;
                OnActionPackLoopCompleted?.Invoke();
            }
            Brain!.Note(Controller!, "Completed Action Pack:", completed.ActionPackName);
            _currentActionPack = ActionPacks[_actionPackIndex];
        }
        ChangeAction(_currentActionPack.Actions[_actionIndex]);
    }

    /// <summary>
    /// Actions that take no time follow one another within the tick, until it would be the turn of the first again.
    /// </summary>
    public void ChangeAction(Action action)
    {
        _instantActionLoopStart ??= _currentAction;
        if (_currentAction is { } last)
        {
            last.ActionEnd();
            Brain!.Note(Controller!, "Ended Action:", last.ActionObject.Name);
        }
        _time = 0;
        _currentAction = action;
        action.ActionStart();
        Brain!.Note(Controller!, "Start Action:", action.ActionObject.Name);
        if (!ReferenceEquals(_instantActionLoopStart, _currentAction)) CheckActionChange();
    }
}
