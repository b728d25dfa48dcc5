/*
 * Sets a popup with a quit button, the only way on from here, before the splash screen's island
 * and logo.
 */
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Where a build ends that is too old for the backend.</summary>
public static class GameUpdateScene
{
    public const string Name = "GameUpdateScene";

    /// <summary>
    /// Island and logo are the splash screen's own, so its list of needs serves here as well.
    /// </summary>
    public static readonly SceneDefinition Definition = new(Name, Build) { Needs = SplashScreen.Definition.Needs };

    static IEnumerable<SceneObject> Build() =>
    [
        new("Events") { new GameUpdateAnalyticsEvent() },
        .. SplashScreen.Island(),
        Sheet("Update", 0, SplashScreen.Logo(), Popup("UpdatePanel", new(880, 720), null,
            Icon("gift", 190), Heading("Splash.Update"), Body("Splash.UpdateWhy"),
            Button("Splash.Quit", Looks.Sky, World.Current.Quit).Sized(560, 150))),
    ];
}
