using Engine.Interface;

namespace VelnorHttpService;

/// <summary>
/// Tells on the splash screen that the backend can't be reached, and tries again when the player asks.
/// </summary>
public sealed class ServiceError : AutoSingleton<ServiceError>
{
    sealed class State
    {
        public Action? OnReConnectThirdPartySystems;
    }

    public SceneObject? serviceErrorPanel;

    /// <summary>They say what has happened: that the backend is away, unless somebody knows better.</summary>
    public Text? titleText, messageText;
    public Image? sign;

    /// <summary>What begins anew with each attempt.</summary>
    public SceneObject[] objectsCloseAndOpen = [];

    bool isExplained;

    public static event Action OnReConnectThirdPartySystems
    {
        add => World.Current.Slot<State>().OnReConnectThirdPartySystems += value;
        remove => World.Current.Slot<State>().OnReConnectThirdPartySystems -= value;
    }

    public void OnServiceErrorOpenPanel()
    {
        if (World.Scenes.Active.Name != SplashScreen.Name || serviceErrorPanel.OrNone() is not { } panel) return;
        if (!isExplained && LocalBackend.Current.HasNoRoom) ExplainNoRoom(RemotePacks.Spare >> 20);
        panel.Active = true;
    }

    public void Explain(string icon, string title, LocalizedText message)
    {
        isExplained = true;
        sign?.Sprite = Game.Look.Icons.Get(icon);
        titleText?.Key = title;
        messageText?.Localized = message;
    }

    public void ExplainNoRoom(long megabytes) => Explain("sign_download", "Splash.NoRoom", new("Splash.NoRoomWhy") { ["SIZE"] = megabytes });

    public async void TryAgainButton()
    {
        var world = World;
        await world.Scenes.Load(world.Scenes.Active.Name);
        foreach (var part in objectsCloseAndOpen)
        {
            if (part.OrNone() is null) continue;
            part.Active = false;
            part.Active = true;
        }
        world.Slot<State>().OnReConnectThirdPartySystems?.Invoke();
    }
}
