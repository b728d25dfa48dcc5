using GameStateSystem;
using Models;

namespace PanelSystem;

/// <summary>The root of the panels that belong to some states of the game. It opens them by name and finds the way back.</summary>
public abstract class RootUIPanel : StateListenerScenelet
{
    const int _historyBufferLenght = 15;

    public UIPanel mainPanel = null!;
    public List<UIPanel> childPanels = [];
    public readonly Extensions.HistoryStack<UIPanel> History = new(_historyBufferLenght);

    bool _isInitialized;

    /// <summary>The panel that was opened last by name.</summary>
    public UIPanel? CurrentPanel { get; set; }

    protected override void OnStart() => CheckInitialize();

    public void CheckInitialize()
    {
        if (_isInitialized) return;
        _isInitialized = true;
        mainPanel.SetChildPanels(childPanels);
        SetParentPanels();
        SetRootPanels();
        mainPanel.SuddenClose(true);
    }

    public void SetParentPanels() => mainPanel.SetParentPanels(null);
    public void SetRootPanels() => mainPanel.SetRootPanels(this);

    public override void OnEnterState(GameState state)
    {
        CheckInitialize();
        mainPanel.SuddenClose(true);
        OpenPanelByName(mainPanel.PanelName, false);
        History.Clear();
        OnEnteredState(state);
    }

    public override void OnExitState(GameState state)
    {
        CheckInitialize();
        mainPanel.ClosePanel();
        OnExitedState(state);
    }

    protected abstract void OnEnteredState(GameState state);
    protected abstract void OnExitedState(GameState state);

    public void OpenPanelByNameButton(string panelName) => OpenPanelByName(panelName, true);
    public void OpenPanelByReference(UIPanel panel) => OpenPanelByName(panel.PanelName, true);

    public void OpenPanelByName(string panelName, bool saveToHistory)
    {
        if (!mainPanel.OpenPanelByName(panelName, out var found))
        {
            World.Logger.Error($"Cant find panel named {panelName} !");
            return;
        }
        if (saveToHistory && CurrentPanel.Exists()) History.Push(CurrentPanel);
        OpenChosenPanel(found!);
    }

    /// <param name="foundPanels">The way from the panel up to the main one.</param>
    public void OpenChosenPanel(List<UIPanel> foundPanels)
    {
        var target = foundPanels[0];
        foreach (var side in CurrentPanel.OrNone()?.SidePanels ?? [])
            if (!target.SidePanels.Contains(side)) side.ClosePanel();
        for (var panel = CurrentPanel.OrNone(); panel is not null && !foundPanels.Contains(panel); panel = panel.ParentPanel)
            panel.ClosePanel();
        foreach (var side in target.SidePanels) side.OpenPanel();
        CurrentPanel = target;
        OpenAllParentPanels(target);
    }

    public static void OpenAllParentPanels(UIPanel panel)
    {
        for (var at = panel; at is not null; at = at.ParentPanel) at.OpenPanel();
    }

    public void HistoryBack()
    {
        if (History.Count == 0) World.Logger.Error("History Stack Empty !");
        else OpenPanelByName(History.Pop()!.PanelName, false);
    }

    /// <summary>Opens the panel above the given one, or above the current one.</summary>
    public void ParentBack(UIPanel? panel)
    {
        if (CurrentPanel.OrNone()?.ParentPanel is { } above && (panel is null ? above : panel.ParentPanel) is { } target)
            OpenPanelByName(target.PanelName, true);
        else World.Logger.Error("Current Panel has no parent panel !");
    }
}
