using System.Text.Json.Serialization;

namespace PopupSystem;

/// <summary>
/// The catalogue of popups, in the order of their importance: one that hides the rest hides those that come later.
/// </summary>
public sealed class PopupPanels : ScriptableSingleton<PopupPanels>
{
    public const string Templates = "popups/";

    /// <summary>Lies behind the open popups: the shadow, and what hears a tap beside them.</summary>
    [JsonIgnore]
    public readonly Template transparentBackground = new("Background", PopupBackground.Build);

    public List<PopupPanelItem> popupPanels = [];
}

/// <summary>A popup of the catalogue. Its template is the one of its name: see <see cref="PopupTemplates"/>.</summary>
public sealed class PopupPanelItem
{
    public string Name = "";

    [JsonIgnore]
    public AssetReference AddressablePopupPrefab
    {
        get => field ??= World.Current.Content.Reference(PopupPanels.Templates + Name);
        init;
    }

    /// <summary>Hides the popups that come later in the catalogue while it is shown.</summary>
    public bool HideRest;

    /// <summary>The game stands still while it is shown.</summary>
    public bool FreezeTime;

    public bool UseShadowBackground = true;
    public bool CloseOnOutsideClick = true;

    /// <summary>Closing it lets nobody know.</summary>
    public bool DontChangeIsSliding;

    public Vector3 positionOffset;

    /// <summary>Takes a share of the screen in place of its own size.</summary>
    public bool UsePercentageSize;
    public Vector2 PercentageSize;

    /// <summary>Open, or held back by one that hides the rest.</summary>
    [JsonIgnore]
    public bool IsActive;

    [JsonIgnore]
    public APopupPanel? PanelInstance { get => field.OrNone(); set; }

    /// <summary>An opening under way, and the making of the popup that it waits for.</summary>
    internal Opening? Wanted;
    internal Task<APopupPanel?>? Creation;

    internal bool IsOpenOrOpening => IsActive || Wanted is not null;

    internal sealed record Opening(List<Action> Actions, object[]? Vars);
}
