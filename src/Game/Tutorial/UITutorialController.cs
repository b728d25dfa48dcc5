using Engine.Interface;
using PopupSystem;

namespace GameCore.Tutorial;

/// <summary>
/// Leads newcomers through the menu: the screen dims, one thing shines and can be touched, and a hand and a few words say
/// what for. A step is over as soon as its target is out of reach, whoever has seen to that; one that can't be taken is
/// passed, so nobody is ever stuck.
/// </summary>
public sealed partial class UITutorialController : AutoSingleton<UITutorialController>
{
    const double SecondsToLookAround = 0.8, SecondsToRead = 6, LongestSilence = 8;

    /// <summary>How long a target may take to come, to be free, to be gone for good, and to do what it was pressed for.</summary>
    const double Coming = 1.5, Clearing = 4, Gone = 0.25, Working = 6;

    readonly Spotlight spotlight = new();
    readonly NarratorController narrator = new();
    readonly TutorialOutlineCard hint = new();

    /// <summary>What the newcomer is to touch now, or at last is only advised to.</summary>
    public SceneObject? Offered => spotlight.Target ?? hint.Tapped;

    public static SceneObject Build()
    {
        var guide = new UITutorialController { isInMenu = true };
        return Elements.Sheet("Tutorial", 3, guide, guide.spotlight, guide.narrator, guide.hint);
    }

    bool isInMenu;
    string? insisted;

    /// <summary>Without steps that wait, the tutorial is over, or was broken off.</summary>
    protected override void OnStart()
    {
        if (!isInMenu) return; // somebody has asked for it elsewhere
        var stage = TutorialManager.MenuStage;
        TutorialManager.MenuStage = 0;
        TutorialManager.IsTutorialActive = stage != 0;
        if (stage != 0) StartRoutine(Lead(TutorialsList.Instance.Of(stage).MainMenu));
    }

    IEnumerator<Wait> Lead(IReadOnlyList<MenuStep> steps)
    {
        UIFitAndSlideController.Instance.IsSlidingLocked = true;
        spotlight.Wait();
        yield return Wait.RealSeconds(SecondsToLookAround);
        var latest = World.Time.RealNow + LongestSilence;
        yield return Wait.Until(() => TutorialManager.Reward.IsCompleted || World.Time.RealNow > latest); // the backend may be on its way back
        if (!TutorialManager.IsNewcomer) MainPanel.Instance?.ConnectMatchmakingWebSocket(); // the next battle is a real one
        var isTaken = true;
        foreach (var step in steps)
        {
            if (step.IsLate) isTaken = GetTargetObject(step.Target) is not null;
            if (!isTaken && (step.Follows || step.IsLate)) continue;
            if (step.Opens is { } popup)
            {
                UnlockButtons();
                yield return StartRoutine(Read(popup));
                continue;
            }
            var patience = 1.0;
            while (patience > 0 && Reach(step.Target) is null)
            {
                if (PopupManager.Instance is { ActivePopupCount: > 0 }) UnlockButtons(); // the chest wants to be opened
                else
                {
                    spotlight.Wait();
                    patience -= World.Time.RealDelta / (GetTargetObject(step.Target) is null ? Coming : Clearing);
                }
                yield return Wait.Frame;
            }
            isTaken = Reach(step.Target) is not null;
            if (!isTaken) continue;
            if (WordsOf(step) is { } words) narrator.Say(words, step.Position);
            if (step.IsFree)
            {
                UnlockButtons();
                yield return StartRoutine(Mention(step.Target));
            }
            else
            {
                yield return StartRoutine(Insist(step));
                if (Reach(step.Target) is not null) isTaken = GiveUp();
            }
            narrator.Leave();
            hint.StopAnimatingCard();
        }
        UnlockButtons();
        if (!PracticeMatch.IsRunning) SetTutorialCompleted(); // else the next lesson has begun
    }

    static string? WordsOf(MenuStep step) => step.Stronger is { } words && HasRaisedCard ? words : step.Dialog;

    static IEnumerator<Wait> Read(string popup)
    {
        if (PopupManager.Instance is not { } popups) yield break;
        yield return Wait.While(() => popups.ActivePopupCount > 0);
        yield return popups.OpenPopupTask(popup);
        yield return Wait.While(() => popups.ActivePopupCount > 0);
    }

    /// <summary>Points at something. A tap anywhere goes on.</summary>
    IEnumerator<Wait> Mention(string target)
    {
        var end = World.Time.RealNow + SecondsToRead;
        do
        {
            if (Reach(target) is { } element) hint.SetupTap(element);
            else hint.StopAnimatingCard(); // something has come over it
            yield return Wait.Frame;
        }
        while (World.Time.RealNow < end && !Input.Current.IsTapped);
    }

    /// <summary>Nothing else can be touched until the target is out of reach, or does not do what it was pressed for.</summary>
    IEnumerator<Wait> Insist(MenuStep step)
    {
        insisted = step.Target;
        var (gone, end, isResting) = (0.0, double.PositiveInfinity, false);
        while (gone < Gone && World.Time.RealNow < end)
        {
            yield return Wait.Frame;
            gone += Math.Min(World.Time.RealDelta, Gone / 3); // a frame that took long has still seen it only once
            var reached = Reach(step.Target);
            spotlight.IsShut = reached is null;
            if (reached is not { } element)
            {
                hint.StopAnimatingCard();
                continue;
            }
            gone = 0;
            if (step.IsBright) UnlockButtons();
            else UnlockSingleButton(element);
            var button = element.GetBelow<ModifiedButton>();
            if (button is { IsBusy: true }) hint.StopAnimatingCard(); // it has been tapped, and waits for an answer
            else hint.SetupTap(element);
            if (IsTapped(element) && !isResting) end = Math.Min(end, World.Time.RealNow + Working); // a tap that it can't hear means nothing
            isResting = button is { IsResting: true };
        }
        insisted = null;
    }

    /// <summary>A target may also go after its step has looked: no frame shows light and hand where it was.</summary>
    protected override void OnLateUpdate()
    {
        if (insisted is null || Reach(insisted) is not null) return;
        spotlight.IsShut = true;
        hint.StopAnimatingCard();
    }

    /// <summary>What comes to nothing is left, with the popups that lead there.</summary>
    static bool GiveUp()
    {
        foreach (var popup in PopupManager.Instance?.GetActivePopups() ?? []) popup.ClosePopup();
        return false;
    }

    // ---- What can be touched ----

    /// <summary>Covers the menu as a whole: buttons that are locked one by one open again with the next tap.</summary>
    public void UnlockSingleButton(SceneObject button) => spotlight.Show(button);
    public void UnlockButtons() => spotlight.Hide();

    /// <summary>Popups have their way out again.</summary>
    void SetTutorialCompleted()
    {
        TutorialManager.SetTutorialSequenceCompleted();
        TutorialManager.IsTutorialActive = false;
        UIFitAndSlideController.Instance.UnlockSlide();
    }
}
