using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>A spot that tells in a bubble what it means, at a tap. Lay it over a number or a sign that needs a word.</summary>
public sealed class UIInfo : Scenelet
{
    const float Gap = 12, Width = 440;

    static readonly ShapeLook face = Looks.Dusk with { Radius = 28, RadiusShare = 0 };

    readonly SceneObject InfoContainer;
    readonly Button toggleInfo = new(), closeInfo = new();

    UIInfo(string words, float side)
    {
        toggleInfo.Clicked.Bind(ToggleInfoContainer);
        closeInfo.Clicked.Bind(CloseInfoContainer);
        var text = Body(words, Letters.Light);
        text.Align = TextAlign.Center;
        InfoContainer = Plate(face, closeInfo, text.Stretch(new Margins(24, 12))).Named("Bubble").Pin(new(side, 1), 0, 0, Width, 128).Hidden();
        InfoContainer.Box().Pivot = new(side, 0);
        InfoContainer.Box().AnchoredPosition = new(0, Gap);
    }

    /// <summary>A spot to be laid over what it explains.</summary>
    /// <param name="side">Where the bubble stands: 0 when it begins at the spot's left edge.</param>
    public static SceneObject Spot(string words, float side = 0)
    {
        var info = new UIInfo(words, side);
        return Layer("Info", info, info.toggleInfo, new TouchArea(), info.InfoContainer);
    }

    protected override void OnStart() => UIInfoManager.Instance.RegisterUIInfoField(this);
    protected override void OnDestroyed() => UIInfoManager.Instance.UnRegisterUIInfoField(this);

    /// <summary>What was hidden with its bubble comes back without it.</summary>
    protected override void OnDisabled() => CloseInfoContainer();

    public void ToggleInfoContainer()
    {
        var isOpen = InfoContainer.ActiveInHierarchy;
        UIInfoManager.Instance.CloseAllInfoContainers();
        if (isOpen) return;
        InfoContainer.Active = true;
        InfoContainer.LocalScale = new(0.6f);
        InfoContainer.ScaleTo(1, 0.18f, Ease.OutBack).RealTime();
    }

    public void CloseInfoContainer() => InfoContainer.Active = false;
}

/// <summary>One bubble at a time is enough. Popups outlive scenes, and so does it.</summary>
public sealed class UIInfoManager
{
    public static UIInfoManager Instance => World.Current.Slot<UIInfoManager>();

    public List<UIInfo> AllUIInfoFields { get; set; } = [];

    public void RegisterUIInfoField(UIInfo info) => AllUIInfoFields.Add(info);
    public void UnRegisterUIInfoField(UIInfo info) => AllUIInfoFields.Remove(info);
    public void CloseAllInfoContainers() => AllUIInfoFields.ForEach(static info => info.CloseInfoContainer());
}
