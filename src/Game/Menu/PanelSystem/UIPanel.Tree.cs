namespace PanelSystem;

/// <summary>A panel's place in the tree.</summary>
public abstract partial class UIPanel
{
    /// <summary>Finds a panel at or below this one, with the way up from it to here.</summary>
    public bool OpenPanelByName(string panelName, out List<UIPanel>? foundPanels)
    {
        if (PanelName == panelName)
        {
            foundPanels = [this];
            return true;
        }
        foreach (var child in childPanels)
        {
            if (!child.OpenPanelByName(panelName, out foundPanels)) continue;
            foundPanels!.Add(this);
            return true;
        }
        foundPanels = null;
        return false;
    }

    public void SetParentPanels(UIPanel? parent)
    {
        ParentPanel = parent;
        foreach (var child in childPanels) child.SetParentPanels(this);
    }

    public void SetRootPanels(RootUIPanel rootPanel)
    {
        RootPanel = rootPanel;
        foreach (var child in childPanels) child.SetRootPanels(rootPanel);
    }

    public void SetChildPanels(List<UIPanel> panels) => childPanels = panels;

    /// <summary>Wakes all panels that are switched off, and closes them.</summary>
    public void PrepareDisabledPanels()
    {
        if (!Self.ActiveInHierarchy) SuddenClose(true);
        foreach (var side in sidePanels) side.PrepareDisabledPanels();
        foreach (var child in childPanels) child.PrepareDisabledPanels();
    }

    public void OpenPanelFromRootReference(UIPanel panel) => RootPanel?.OpenPanelByReference(panel);

    public void OpenPanelFromRootReferenceWithCheck(UIPanel panel)
    {
        if (!panel.IsOpen) OpenPanelFromRootReference(panel);
    }

    public void OpenPanelFromRootName(string panelName) => RootPanel?.OpenPanelByName(panelName, true);
    public void HistoryBackFromRoot() => RootPanel?.HistoryBack();
    public void ParentBackFromRoot() => RootPanel?.ParentBack(this);
}
