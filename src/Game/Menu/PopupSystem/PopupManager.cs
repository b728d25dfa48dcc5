namespace PopupSystem;

/// <summary>The one stack of popups. It leaves to others where a popup's template comes from.</summary>
public sealed class PopupManager : Scenelet
{
    sealed class State
    {
        public Func<PopupPanelItem, Task<Template?>>? Getter;
    }

    /// <summary>Loads the template of a popup that is about to open.</summary>
    public static Func<PopupPanelItem, Task<Template?>>? PopupGetterMethod
    {
        get => World.Current.Slot<State>().Getter;
        set => World.Current.Slot<State>().Getter = value;
    }

    /// <summary>The template of a popup may be given back.</summary>
    public Action<PopupPanelItem>? ReleasePopupAction;
}

/// <summary>A popup of the catalogue.</summary>
public sealed record PopupPanelItem(AssetReference AddressablePopupPrefab);
