using PopupSystem;

namespace GameCore.Tutorial;

/// <summary>The first steps in the menu: the narrator speaks of one thing after another, and a hand points at it.</summary>
public sealed class MenuTutorial : Scenelet
{
    const double SecondsToLookAround = 0.8, SecondsToRead = 5;

    public required NarratorController Narrator { get; init; }
    public required TutorialOutlineCard Hint { get; init; }

    protected override void OnStart()
    {
        if (TutorialManager.MenuStage == 0) return;
        StartRoutine(Show(TutorialsList.Instance.Of(TutorialManager.MenuStage).MainMenu));
        TutorialManager.MenuStage = 0;
    }

    /// <summary>A tap anywhere goes on; the last words stay a little, and the hand with them.</summary>
    IEnumerator<Wait> Show(IReadOnlyList<MenuStep> steps)
    {
        yield return Wait.RealSeconds(SecondsToLookAround);
        foreach (var step in steps)
        {
            if (step.OpensChest)
            {
                yield return StartRoutine(OpenChest(step));
                continue;
            }
            var end = World.Time.RealNow + SecondsToRead;
            SceneObject? element = null;
            Narrator.Say(step.Dialog);
            do
            {
                if (!element.Exists() && (element = Find(step.Target)) is not null) Hint.SetupTap(element); // pages are built anew now and then
                yield return Wait.Frame;
            }
            while (World.Time.RealNow < end && !Input.Current.Touches.Any(static touch => touch.Phase == TouchPhase.Ended));
        }
        Narrator.Leave();
        Hint.StopAnimatingCard();
        TutorialManager.SetTutorialSequenceCompleted();
    }

    /// <summary>
    /// The hand leads to the chest, and to the button that opens it. Whoever would rather fight can do that, too: the chest
    /// waits.
    /// </summary>
    IEnumerator<Wait> OpenChest(MenuStep step)
    {
        var isOpened = false;
        void Open() => isOpened = true;
        ChestReveal.OnChestClaimed += Open;
        while (!isOpened || PopupManager.Instance is { ActivePopupCount: > 0 })
        {
            var info = PopupManager.Instance?.GetPanelInstance("ChestInfoPopup") as ChestInfoPanel;
            var target = isOpened ? null : info is { IsOpen: true } ? info.OpenButton
                : PopupManager.Instance is { ActivePopupCount: > 0 } ? null : Find(step.Target);
            if (target is null) Hint.StopAnimatingCard();
            else Hint.SetupTap(target);
            if (target is null || info is { IsOpen: true }) Narrator.Leave();
            else if (!Narrator.IsSpeaking) Narrator.Say(step.Dialog);
            yield return Wait.Frame;
        }
        ChestReveal.OnChestClaimed -= Open;
    }

    SceneObject? Find(string name)
    {
        foreach (var root in World.Scenes.Active.Roots)
            if (Find(root, name) is { } found) return found;
        return null;
    }

    static SceneObject? Find(SceneObject element, string name)
    {
        if (element.Name == name) return element;
        foreach (var child in element.Children)
            if (Find(child, name) is { } found) return found;
        return null;
    }
}
