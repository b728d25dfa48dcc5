using TagSystem;

namespace Game.Look;

/// <summary>Knows all buttons that there are, and closes and opens them together.</summary>
public sealed class ButtonManager : ScriptableSingleton<ButtonManager>
{
    readonly List<ModifiedButton> _buttons = [];
    ButtonCallbackProvider? _callbackProvider;

    public IReadOnlyList<ModifiedButton> Buttons => _buttons;

    /// <summary>The pages of the menu slide.</summary>
    public bool IsSliding { get; set; }

    /// <summary>The asset; none in a world without the game's settings.</summary>
    public static ButtonManager? Find() => World.Current.Settings.Load<ButtonManager>($"{Folder}/{nameof(ButtonManager)}");

    public static void FirstInitialize() => Instance.InstantiateCallbackProvider();

    public void InstantiateCallbackProvider()
    {
        _callbackProvider = new ButtonCallbackProvider();
        World.Current.Spawn(new SceneObject("Button Callback Provider") { _callbackProvider }).KeepAcrossScenes();
    }

    public void Subscribe(ModifiedButton button) => _buttons.Add(button);
    public void UnSubscribe(ModifiedButton button) => _buttons.Remove(button);

    public void CloseSelf(ModifiedButton button, ButtonOpenType openType, float openDelay) =>
        Close([button], openType, openDelay);

    public void CloseButtonByGroup(ButtonTag? group, ButtonOpenType openType, float openDelay) =>
        Close(_buttons.FindAll(button => button.buttonGroup == group), openType, openDelay);

    /// <summary>Those that come meanwhile are opened with them.</summary>
    public void CloseAllButtons(ButtonOpenType openType, float openDelay) => Close(_buttons, openType, openDelay);

    void Close(List<ModifiedButton> buttons, ButtonOpenType openType, float openDelay)
    {
        foreach (var button in buttons)
        {
            button.IsResting |= openType == ButtonOpenType.Timed && button is { Interactable: true, NotClickable: false };
            DeActivateButton(button);
        }
        ExecuteOpenMethod(buttons, openType, openDelay);
    }

    public void ExecuteOpenMethod(List<ModifiedButton> buttons, ButtonOpenType openType, float openDelay)
    {
        if (openType == ButtonOpenType.None) return;
        if (_callbackProvider == null) InstantiateCallbackProvider();
        _callbackProvider!.StartRoutine(ActivateButtonGroupWithDelay(buttons, openDelay));
    }

    /// <summary>In real time: a popup may have frozen the game.</summary>
    public static IEnumerator<Wait> ActivateButtonGroupWithDelay(List<ModifiedButton> buttons, float delay)
    {
        yield return Wait.RealSeconds(delay);
        foreach (var button in buttons)
            if (button.Exists()) ActivateButton(button);
    }

    public void ResetButtons() => _buttons.ForEach(ActivateButton);
    public void ResetButtonsByGroup(ButtonTag? group) => _buttons.FindAll(button => button.buttonGroup == group).ForEach(ActivateButton);

    public static void DeActivateButton(ModifiedButton button) => (button.Interactable, button.NotClickable) = (false, true);

    public static void ActivateButton(ModifiedButton button) =>
        (button.Interactable, button.NotClickable, button.IsResting) = (true, false, false);
}

/// <summary>Runs the timed routines of the manager, which has no place in a scene of its own.</summary>
public sealed class ButtonCallbackProvider : Scenelet
{
    public readonly ButtonManager cachedInstance = ButtonManager.Instance;
}
