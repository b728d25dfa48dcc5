using System.Diagnostics;
using Engine.Interface;

namespace PopupSystem;

/// <summary>
/// The one stack of popups. They are opened and closed by their names in the catalogue, are made when they are first
/// wanted, and stay. They belong to the menu: what an answer that comes late would show over a battle stays closed.
/// It leaves to others where a popup's template comes from.
/// </summary>
public sealed partial class PopupManager : Scenelet
{
    sealed class State
    {
        public Func<PopupPanelItem, Task<Template?>>? Getter;
        public PopupManager? Instance;
    }

    static State Shared => World.Current.Slot<State>();

    /// <summary>Loads the template of a popup that is about to open.</summary>
    public static Func<PopupPanelItem, Task<Template?>>? PopupGetterMethod
    {
        get => Shared.Getter;
        set => Shared.Getter = value;
    }

    /// <summary>Nobody is let out of a popup by a tap beside it then.</summary>
    public static bool IsTutorialActive => GameCore.Tutorial.TutorialManager.IsTutorialActive;

    public static PopupManager? Instance
    {
        get => Shared.Instance.OrNone();
        set => Shared.Instance = value;
    }

    /// <summary>The template of a popup may be given back.</summary>
    public Action<PopupPanelItem>? ReleasePopupAction;

    public Action? OnPopupOpen, OnPopupClose;

    /// <summary>How many popups are open, or about to open.</summary>
    public int ActivePopupCount => Catalogue.Count(static item => item.IsOpenOrOpening);

    /// <summary>What the shares of popups that measure by the screen refer to.</summary>
    public Box UsedRect { get; set; } = null!;

    bool isMenuGone;

    List<PopupPanelItem> Catalogue => field ??= PopupPanels.Instance.popupPanels;

    protected override void OnCreated()
    {
        if (Instance is { } first)
        {
            first.isMenuGone = false; // it has come back, with this one
            Self.Destroy();
            return;
        }
        Instance = this;
        UsedRect ??= Self.Box();
        Self.KeepAcrossScenes();
        World.Scenes.Unloaded += CloseWithScene;
    }

    protected override void OnDestroyed()
    {
        World.Scenes.Unloaded -= CloseWithScene;
        if (ReferenceEquals(Shared.Instance, this)) Instance = null;
    }

    /// <summary>Ends when the player has had nothing before him but the menu for some time.</summary>
    public static IEnumerator<Wait> UntilCalm(double seconds)
    {
        for (var calm = 0.0; calm < seconds; calm += World.Current.Time.RealDelta)
        {
            yield return Wait.Frame;
            if (Instance is not { ActivePopupCount: 0 } || MatchmakingManager.InstanceExists || MatchmakingAnimations.Instance is not null
                || MatchmakingManager.InterruptedGameExist) calm = 0;
        }
    }

    // ---- Opening ----

    public void OpenPopup(string popupName) => _ = Open([popupName], null, null);
    public void OpenPopup(string popupName, List<Action> popupActions) => _ = Open([popupName], popupActions, null);
    public void OpenPopup(string popupName, object[] vars) => _ = Open([popupName], null, vars);

    public void OpenPopup(string popupName, List<Action>? popupActions, object[]? vars) =>
        _ = Open([popupName], popupActions, vars);

    public void OpenPopup(string[] names, List<Action> popupActions) => _ = Open(names, popupActions, null);

    /// <summary>Ends when the popup is there: see <see cref="GetPanelInstance"/>.</summary>
    public Task OpenPopupTask(string popupName) => Open([popupName], null, null);
    public Task OpenPopupTask(string popupName, List<Action> popupActions) => Open([popupName], popupActions, null);

    /// <summary>The way to open one: it gives the popup back, for openers that have something to set up; none when it hasn't opened.</summary>
    /// <param name="vars">What the popup finds in its <see cref="APopupPanel.Vars"/>.</param>
    public static async Task<T?> Show<T>(string name, object[]? vars = null) where T : APopupPanel
    {
        if (Instance is not { } manager) return null;
        await manager.Open([name], null, vars);
        return manager.GetPopupPanel(name) is { IsActive: true } item ? item.PanelInstance as T : null;
    }

    async Task Open(string[] names, List<Action>? actions, object[]? vars)
    {
        try
        {
            await Task.WhenAll(names.Select(name => SetPopupActive(name, actions, vars)));
            if (!IsDestroyed) UpdatePopups();
        }
        catch (Exception error)
        {
            World.Logger.Exception(error, this);
        }
    }

    /// <summary>Two taps while the template loads are one opening; what the later one hands over holds.</summary>
    public async Task SetPopupActive(string name, List<Action>? actions, object[]? vars)
    {
        if (GetPopupPanel(name) is not { } item) return;
        if (isMenuGone)
        {
            World.Logger.Info($"{name} stays closed: the player has left the menu.");
            return;
        }
        if (item.PanelInstance is null && !item.AddressablePopupPrefab.IsValid)
        {
            Notice.NotYet(name);
            return;
        }
        item.Wanted = new(actions ?? [], vars);
        OnPopupOpen?.Invoke();
        var panel = await InitializePopup(item);
        if (item.Wanted is not { } wanted) return; // closed before it was there
        item.Wanted = null;
        if (panel is null)
        {
            TellClosed(item);
            return;
        }
        panel.Vars = wanted.Vars;
        panel.PopupActions = [.. wanted.Actions];
        panel.SetThisPopupAsTheLastChild();
        item.IsActive = true;
    }

    /// <summary>The popup, made on its first opening.</summary>
    public async Task<APopupPanel?> InitializePopup(PopupPanelItem item) =>
        item.PanelInstance ?? await (item.Creation ??= Create(item));

    async Task<APopupPanel?> Create(PopupPanelItem item)
    {
        try
        {
            if (PopupGetterMethod is not { } getter || await getter(item) is not { } template || IsDestroyed) return null;
            var popup = template.InstantiateIn(Self);
            if (popup.Get<APopupPanel>() is not { } panel)
            {
                World.Logger.Error($"{item.Name} is missing popup panel script !");
                popup.Destroy();
                return null;
            }
            panel.PanelName = item.Name;
            item.PanelInstance = panel;
            Place(popup.Stretch().Box(), item);
            panel.SuddenClose(true);
            return panel;
        }
        catch (Exception error)
        {
            World.Logger.Exception(error, this);
            return null;
        }
        finally
        {
            item.Creation = null;
        }
    }

    void Place(Box box, PopupPanelItem item)
    {
        if (item.UsePercentageSize)
        {
            var size = UsedRect.Size * item.PercentageSize / 100;
            box.Self.Sized(size.X, size.Y);
        }
        box.Self.Position += item.positionOffset;
    }

    // ---- Closing ----

    public void ClosePopup(string popupName)
    {
        if (GetPopupPanel(popupName) is not { IsOpenOrOpening: true } item) return;
        (item.IsActive, item.Wanted) = (false, null);
        UpdatePopups();
        TellClosed(item);
        ReleasePopupAction?.Invoke(item);
    }

    public void ClosePopup(APopupPanel aPopupPanel)
    {
        if (Catalogue.Find(item => item.PanelInstance == aPopupPanel) is { } item) ClosePopup(item.Name);
    }

    void TellClosed(PopupPanelItem item)
    {
        if (!item.DontChangeIsSliding) OnPopupClose?.Invoke();
    }

    public void CloseOnClickOutside()
    {
        if (IsTutorialActive) return;
        if (frontPopup is { } front) ClosePopup(front.Name);
        else World.Logger.Error("Can't find first active popup !");
    }

    /// <summary>What was open in the menu doesn't lie over the next scene, nor over the menu that comes after it.</summary>
    void CloseWithScene(Scene scene)
    {
        if (scene.Name != MainScene.Name) return;
        isMenuGone = true;
        foreach (var item in Catalogue)
        {
            if (!item.IsOpenOrOpening) continue;
            (item.IsActive, item.Wanted) = (false, null);
            ReleasePopupAction?.Invoke(item);
        }
        UpdatePopups();
    }

    // ---- Finding ----

    public APopupPanel? GetPanelInstance(string name) => GetPopupPanel(name)?.PanelInstance;

    public PopupPanelItem? GetPopupPanel(string name)
    {
        var item = Catalogue.Find(item => item.Name == name);
        if (item is null) World.Logger.Error($"Could not found a Popup Panel with given name. {new StackTrace(1, false)}");
        return item;
    }

    /// <summary>The popups that can be seen, from the back to the front.</summary>
    public List<APopupPanel> GetActivePopups()
    {
        var found = new List<APopupPanel>();
        foreach (var child in Self.Children)
            if (child.Get<APopupPanel>() is { } popup && child.Get<CanvasGroup>() is { Alpha: > 0 }) found.Add(popup);
        return found;
    }

    /// <summary>The popup that the player has to do with.</summary>
    public APopupPanel? Front => GetActivePopups().FindLast(static popup => popup.IsOpen);

    public bool IsPopupActive(string popupName) => GetActivePopups().Exists(popup => popup.PanelName == popupName);
}
