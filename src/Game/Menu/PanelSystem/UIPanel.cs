using Engine.Interface;

namespace PanelSystem;

public interface IPanel
{
    void OpenPanel();
    void ClosePanel();
}

/// <summary>
/// A screen, or a part of one, that opens and closes. It stays switched on all the while: its motion hides it. What it
/// needs beside it (a group, an animator) it brings along.
/// </summary>
public abstract partial class UIPanel : ModifiedScenelet, IPanel
{
    public enum OpenAnimationType { Open, FadeIn, ScaleFadeIn75, ScaleFadeIn0, ScaleFlipFadeIn0, OpenWithScaleUpAndDown }

    public enum CloseAnimationType { Close, FadeOut, ScaleFadeOut75, ScaleFadeOut0, ScaleFlipFadeOut0, NoneClose }

    public string PanelName = "";
    public OpenAnimationType openAnimationType;
    public CloseAnimationType closeAnimationType;
    public List<UIPanel> childPanels = [];

    /// <summary>Open beside this panel while it is the current one.</summary>
    public List<UIPanel> sidePanels = [];

    /// <summary>Stays in sight when it is closed suddenly.</summary>
    public bool bypassSuddenClose;

    /// <summary>For panels of which there is one: a new one takes the place of the old.</summary>
    public bool destroyOnSceneReload;

    public List<APanelComponent> panelComponents = [];

    Animator animator = null!;
    CanvasGroup group = null!;

    public IReadOnlyList<UIPanel> SidePanels => sidePanels;

    public bool Awaken { get; private set; }
    public bool IsOpen { get; private set; } = true;

    public UIPanel? ParentPanel { get; private set; }
    public RootUIPanel? RootPanel { get; private set; }

    public virtual void OpenPanel()
    {
        if (IsOpen) return;
        IsOpen = true;
        OnOpenPanel();
        foreach (var component in panelComponents.ToArray()) component.OrNone()?.OnOpenPanel();
        TakePart(true);
        Play(openAnimationType.ToString());
    }

    public virtual void ClosePanel()
    {
        if (!IsOpen) return;
        IsOpen = false;
        OnClosePanel();
        foreach (var component in panelComponents.ToArray()) component.OrNone()?.OnClosePanel();
        TakePart(false);
        Play(closeAnimationType.ToString());
    }

    /// <summary>Runs early when a panel that is switched off has to be closed.</summary>
    protected override void OnCreated()
    {
        if (Awaken) return;
        Awaken = true;
        group = Get<CanvasGroup>() ?? Self.Add(new CanvasGroup());
        group.IgnoresParents = false;
        animator = Get<Animator>() ?? Self.Add(new Animator(PanelMotions.Controller) { RealTime = true });
    }

    protected override void OnDestroyed() => Awaken = false;

    public abstract void OnClosePanel();
    public abstract void OnOpenPanel();

    /// <summary>This page of the menu has been left.</summary>
    public virtual void OnSlideCompleted() { }

    /// <summary>Hides the panel at once and tells nobody.</summary>
    public void SuddenClose(bool closeChildren)
    {
        IsOpen = false;
        Self.Active = true;
        if (!Awaken) OnCreated();
        TakePart(false);
        Play((bypassSuddenClose ? CloseAnimationType.NoneClose : CloseAnimationType.Close).ToString());
        if (!closeChildren) return;
        foreach (var child in childPanels) child.SuddenClose(true);
    }

    void TakePart(bool isOpen)
    {
        Self.Box().IgnoresLayout = !isOpen;
        group.BlocksInput = isOpen;
    }

    void Play(string motion) => animator.Play(motion);

    /// <summary>Fades the panel in or out, which changes nothing about whether it is open.</summary>
    public void PlayAdditionalAnimation(AdditionalAnimationType animation) => Play(animation.ToString());

    /// <summary>For panels that a level unlocks.</summary>
    public void LevelControlToUnlock(LocalizedText? text) { }

    public void ClosePanelWithChildren()
    {
        ClosePanel();
        foreach (var child in childPanels) child.ClosePanel();
    }

    /// <summary>Closes all below this panel, which stays as it is.</summary>
    public void CloseAllPanels()
    {
        foreach (var child in childPanels)
        {
            child.ClosePanel();
            child.CloseAllPanels();
        }
    }
}

public enum AdditionalAnimationType { FadeIn, FadeOut }
