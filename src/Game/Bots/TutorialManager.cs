namespace GameCore.Tutorial;

/// <summary>Where the player stands in the tutorial.</summary>
public static class TutorialManager
{
    sealed class State
    {
        public Action<bool>? TutorialChecked;
        public Action? Paused, Continued;
        public bool IsActive;
        public float BotSkill = 0.5f;
    }

    /// <summary>The match that runs is a tutorial.</summary>
    public static bool IsTutorialActive
    {
        get => World.Current.Slot<State>().IsActive;
        set => World.Current.Slot<State>().IsActive = value;
    }

    /// <summary>How good the bot of the running lesson is, from 0 to 1.</summary>
    public static float CurrentTutorialBotSkill
    {
        get => World.Current.Slot<State>().BotSkill;
        set => World.Current.Slot<State>().BotSkill = value;
    }

    /// <summary>The start-up has decided whether the player enters the tutorial.</summary>
    public static event Action<bool> TutorialChecked
    {
        add => World.Current.Slot<State>().TutorialChecked += value;
        remove => World.Current.Slot<State>().TutorialChecked -= value;
    }

    /// <summary>A step of the tutorial holds the match, or lets it go on.</summary>
    public static event Action TutorialPause
    {
        add => World.Current.Slot<State>().Paused += value;
        remove => World.Current.Slot<State>().Paused -= value;
    }

    public static event Action TutorialContinue
    {
        add => World.Current.Slot<State>().Continued += value;
        remove => World.Current.Slot<State>().Continued -= value;
    }

    public static void OnTutorialPause() => World.Current.Slot<State>().Paused?.Invoke();
    public static void OnTutorialContinue() => World.Current.Slot<State>().Continued?.Invoke();

    public static void OnTutorialChecked(bool entered) => World.Current.Slot<State>().TutorialChecked?.Invoke(entered);

    /// <summary>Takes newcomers to the tutorial. There are no tutorial matches yet, so everyone goes to the menu.</summary>
    public static bool CheckTutorialAndEnter()
    {
        OnTutorialChecked(false);
        return false;
    }
}
