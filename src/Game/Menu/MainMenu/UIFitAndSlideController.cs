using Engine.Interface;
using GameCore.Tutorial;
using GameStateSystem;
using Models;
using PanelSystem;
using PopupSystem;

namespace GameCore.UI;

/// <summary>
/// The strip on which the pages of the menu lie side by side. It follows the finger, comes to rest on a page, and
/// switches off what is out of sight.
/// </summary>
public sealed partial class UIFitAndSlideController : AutoSingleton<UIFitAndSlideController>
{
    public const int Shop = 0, Cards = 1, Home = 2, Events = 3, Clan = 4;
    const float Seconds = 0.4f;

    /// <summary>The pages, from left to right.</summary>
    public UIPanel[] screenPanels = [];

    /// <summary>The buttons at the foot that lead there.</summary>
    public Button[] panelButtons = [];
    public Footer ToggleFooterRef = null!;

    /// <summary>Cover the screen while nothing may be touched.</summary>
    public SceneObject[] BlockObjects = [];
    public Alerts AlertIcons = new();

    Tween moving;
    UIPanel? leaving;

    public event Action? OnSlidedToVevovuPanel, OnSlidedToEventsPanel;

    /// <summary>The page that is shown, or slid to.</summary>
    public int CurrentIndex { get; set; } = Home;

    /// <summary>The next way to a page is gone also when it is the present one.</summary>
    public bool ForceNextMoveTo { get; set; }

    /// <summary>Where the strip stands: 1.5 is half-way between the pages 1 and 2.</summary>
    public float Place => Home - Self.Box().AnchoredPosition.X / Self.Box().Width;

    /// <summary>A finger moves the pages.</summary>
    public bool IsSliding
    {
        get;
        set
        {
            field = value;
            if (ButtonManager.Find() is { } buttons) buttons.IsSliding = value;
            UIPanel.PanelsCanBeDisabled = !value;
        }
    }

    /// <summary>A tutorial only locks.</summary>
    public bool IsSlidingLocked
    {
        get;
        set => field = value || (field && TutorialManager.IsTutorialActive);
    }

    public bool BlockAllSlideAndButtonClicks
    {
        get;
        set
        {
            field = value;
            foreach (var block in BlockObjects) block.Active = value;
        }
    }

    protected override void OnStart()
    {
        GameStateManager.Instance?.ChangeGameState(GameState.MenuState);
        if (PopupManager.Instance is { } popups)
        {
            popups.OnPopupOpen += LockSlide;
            popups.OnPopupClose += UnlockSlide;
        }
        UIPanel.CurrentSlideTarget = CurrentIndex;
        UIPanel.PanelsCanBeDisabled = true;
        for (var i = 0; i < screenPanels.Length; i++) screenPanels[i].PanelIndex = i;
        DisableAllPanels(CurrentIndex);
    }

    protected override void OnDestroyed()
    {
        IsSliding = false; // also when a finger is still on the strip: buttons wait for it to let go
        if (PopupManager.Instance is not { } popups) return;
        popups.OnPopupOpen -= LockSlide;
        popups.OnPopupClose -= UnlockSlide;
    }

    public void LockSlide() => IsSlidingLocked = true;
    public void UnlockSlide() => IsSlidingLocked = PopupManager.Instance is { ActivePopupCount: > 0 };

    /// <summary>As if the button at the foot was tapped.</summary>
    public void ButtonClicked(int index)
    {
        if (index < 0 || index >= panelButtons.Length || index == CurrentIndex) return;
        World.Logger.Info($"Button clicked: {index}");
        panelButtons[index].Clicked.Raise();
    }

    /// <param name="isSlid">One hears the pages slide.</param>
    public void ForceButtonClicked(int index, bool isSlid)
    {
        if (index < 0 || index >= panelButtons.Length) return;
        if (isSlid)
            AudioManager.Instance?.PlayAudio(UISounds.Instance?.GetMenuLRSlideSound(), AudioManager.PlayMode.Single, 1, 1, AudioManager.AudioMixerType.UISfx);
        ForceNextMoveTo = true;
        panelButtons[index].Clicked.Raise();
    }

    public void MoveToPanel(int index) => MoveToPanel(index, Ease.InOutCubic);

    void MoveToPanel(int index, Ease ease)
    {
        if (index == CurrentIndex && !ForceNextMoveTo) return;
        var old = CurrentIndex;
        CurrentIndex = UIPanel.CurrentSlideTarget = index;
        ForceNextMoveTo = false;
        EnablePanelsInBetween(old, index);
        StopMoving();
        leaving = index == old ? null : screenPanels[old];
        moving = this.SlideTo(Axis.X, PlaceOf(index), Seconds, ease).RealTime().Then(() =>
        {
            TellLeft();
            DisableAllPanels(CurrentIndex);
        });
        MainScenePanelAnalyticsEvent.Instance.PanelAnalyticsEvent(index);
        ToggleFooterRef.Show(index);
        if (index == Cards) OnSlidedToVevovuPanel?.Invoke();
        if (index == Events) OnSlidedToEventsPanel?.Invoke();
        if (index == Home && !TutorialManager.IsTutorialActive && MainPanel.Instance is { } main) StartRoutine(main.BattleButtonFinalyOpen());
    }

    /// <summary>Whoever goes on at once has left the page all the same.</summary>
    void StopMoving()
    {
        moving.Kill();
        TellLeft();
    }

    void TellLeft()
    {
        var page = leaving;
        leaving = null;
        page?.OnSlideCompleted();
    }

    float PlaceOf(float page) => (Home - page) * Self.Box().Width;

    /// <summary>Switches pages on, from one to another, both included.</summary>
    public void EnablePanelsInBetween(int start, int end)
    {
        for (var i = Math.Max(0, Math.Min(start, end)); i <= Math.Min(screenPanels.Length - 1, Math.Max(start, end)); i++)
        {
            screenPanels[i].Self.Active = true;
            if (screenPanels[i].Get<CanvasGroup>() is { } group) (group.Interactable, group.BlocksInput) = (true, true);
        }
    }

    /// <summary>Once they are loaded and nothing slides.</summary>
    public void DisableAllPanels(int exceptionIndex)
    {
        for (var i = 0; i < screenPanels.Length; i++)
            if (i != exceptionIndex && screenPanels[i].Self.Active) screenPanels[i].DisableOnLoadComplete();
    }

    // ---- What the menu's buttons open ----

    public void OpenPassPopup() => Open(BattlePassPopupPanel.Key);
    public void OpenKingsJourneyPopup() => Open(KingsJourneyPopupPanel.Key);
    public void OpenLeaderBoardPopup() => Open(LeaderBoardPanel.Key);
    public void OpenSocialPopup() => Open(SocialPopupPanel.Key);
    public void OpenInbox() => _ = PopupManager.Show<SocialPopupPanel>(SocialPopupPanel.Key, [SocialPopupPanel.Inbox]);

    public void OpenDailyRewardPopup()
    {
        Open(DailyRewardPopup.Key);
        AnalyticManager.ButtonClickEvent.HandleDailyRewardOpening();
    }

    static void Open(string popup) => _ = PopupManager.Show<APopupPanel>(popup);
}
