using Engine.Interface;
using GameCore.ProfileSystem;
using GameCore.Tutorial;
using GameStateSystem;
using Models;
using PopupSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The menu: its pages over the player's island.</summary>
public static class MainScene
{
    public static readonly SceneDefinition Definition = new("MainScene", () => Build(() => PlayerSummary.Current)) { Needs = Needs };

    public static string[] Needs => [.. IslandStage.Needs, .. BattlePage.Needs, .. VersusScreen.Needs, .. TutorialSheet.Needs];

    /// <param name="player">Tells how the player stands, whenever that may have changed.</param>
    public static IEnumerable<SceneObject> Build(Func<PlayerSummary> player)
    {
        var news = Toast("Menu.NotYet", "sign_lock").Pin(new(0.5f, 0), 0, 740, 800, 96).Hidden();
        var notice = new Notice { Plate = news };
        return
        [
            new SceneObject("State") { new GameStateChanger { newState = GameState.MenuState }, new InterruptedMatch(), new QuorvidInitializer(), new LatencyTest(), new MainSceneAnalyticsEvent(), new ProfileLoader(), new TowerStatsRequester() },
            .. IslandStage.Build(() => player().Arena),
            Sheet("Menu", 0, Layer("Light", new FallingLight()),
                Upright(
                    Layer("Page", new PlayerPage
                    {
                        Player = player,
                        Build = (now, before) => BattlePage.Build(
                            now, before, TutorialManager.StartBattle, notice.Show),
                    }),
                    Footer.Build(notice.Show), news), notice),
            TutorialSheet.InMenu(), UnsavedNotice.Build(),
            Sheet("Popups", 2, new PopupManager(), new AddressablePopupLoader()),
        ];
    }

    /// <summary>As high as the screen; on a broad one smaller, so that the island has its place there too.</summary>
    static SceneObject Upright(params ReadOnlySpan<IScenePart?> parts)
    {
        var (screen, scale) = (Screen.Current.Size, Portraits.PageScale);
        var page = new SceneObject("Upright").Pin(new(0.5f), 0, 0, 1080, 1080 * screen.Y / screen.X / scale).With(parts);
        page.LocalScale = new(scale);
        return page;
    }

    /// <summary>Shows a short message for a moment.</summary>
    sealed class Notice : Scenelet
    {
        public required SceneObject Plate { get; init; }

        public void Show()
        {
            Plate.KillTweens();
            Plate.Active = true;
            Plate.LocalScale = new(0.75f);
            Plate.ScaleTo(1, 0.24f, Ease.OutBack).RealTime().Then(1.6f).ScaleTo(0, 0.14f, Ease.InCubic)
                .Then(() => Plate.Active = false);
        }
    }
}
