/*
 * Builds the screen that asks for a newer version and brings its flying figures in one by one.
 * Build makes the canvas with its flyers first, then the button that calls it, and puts all into a
 * ClosedPage. When the canvas starts, SetUIElements hands the flyers to ClosedPage.PopIn, so
 * Elements must be filled before that.
 */
using Engine.Interface;
using VersionSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Where a build ends that is too old for the backend: here is the new one.</summary>
public sealed class GameUpdateCanvas : Scenelet
{
    public const string Scene = "GameUpdateScene";

    const string Zeppelin = "pictures/cards/zeppelin", Ufo = "pictures/cards/mini_ufo", Rocketeers = "pictures/cards/rocketeers";

    /// <summary>
    /// Build draws these by name, so a picture added there belongs in this list too.
    /// </summary>
    public static readonly SceneDefinition Definition = new(Scene, Build)
    {
        Needs = ["pictures/icons", "pictures/logo", "models/island", "models/palette", Zeppelin, Ufo, Rocketeers],
    };

    /// <summary>Who comes flying in, one after the other.</summary>
    public List<GameUpdateUIElement> Elements = [];

    /// <summary>The page from which players get the game; none until there is a store.</summary>
    static string StorePage => OperatingSystem.IsIOS() ? VersionSettings.Instance.IOSAppStore : VersionSettings.Instance.AndroidPlayStore;

    static IEnumerable<SceneObject> Build()
    {
        var canvas = new GameUpdateCanvas
        {
            Elements = [Flyer(Zeppelin, 0, 470, 330), Flyer(Rocketeers, 60, 1000, 260), Flyer(Ufo, 760, 980, 290)],
        };
        // Without a store page there is nothing to open, so the button quits the game instead.
        var button = (StorePage.Length > 0 ? Button("Update.Get", Looks.Sun with { RimWidth = 8 }, canvas.UpdateGame, 96)
            : Button("Update.Quit", Looks.Sun with { RimWidth = 8 }, World.Current.Quit, 64)).Named("Update");
        yield return ClosedPage.Build("Update", Palette.Morning, new(0.5f, 0.56f), "#FFFFFFA0", canvas, new GameUpdateAnalyticsEvent(),
            Picture("pictures/logo").At(290, 64, 500, 174), ClosedPage.Line("Update.Title", 150, Letters.Banner).At(30, 286, 1020, 190),
            ArenaIsland.Build(1500).At(-210, 150, 1500, 1500), Layer("Flyers", canvas.Elements.ToArray()),
            ClosedPage.Line("Update.Why", 50, Letters.Outlined).At(60, 1324, 960, 80), button.At(200, 1452, 680, 200),
            VersionUI.Build().Pin(new(0.5f, 0), 0, 110));
    }

    static GameUpdateUIElement Flyer(string picture, float x, float y, float width)
    {
        var flyer = new GameUpdateUIElement();
        // PopIn scales the outer object while Bobbing sits on the inner one, so the two don't
        // disturb each other. The height keeps the proportion 855 to 690: a width of 330 gives
        // about 409. The width also sets the rhythm, 3.025 seconds for 330 and 2.85 for 260, so
        // the flyers don't bob in step.
        Layer("Flyer", flyer, Layer("Figure", Picture(picture).Stretch(), new Bobbing { Seconds = 2.2f + width / 400 })).At(x, y, width, width * 855 / 690);
        return flyer;
    }

    protected override void OnStart() => StartRoutine(SetUIElements());

    /// <summary>
    /// The order of the list is the order of arrival: zeppelin, rocketeers, ufo.
    /// </summary>
    IEnumerator<Wait> SetUIElements() => ClosedPage.PopIn(Elements.Select(static element => element.Self));

    public void UpdateGame() => Links.Current.Open(StorePage);
}

/// <summary>Something that the update's screen brings in.</summary>
public sealed class GameUpdateUIElement : Scenelet;
