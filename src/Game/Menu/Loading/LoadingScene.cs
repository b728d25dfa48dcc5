/*
 * Builds the screen between two scenes: sky, floating crystals, logo, a progress bar and changing
 * hints. Build only makes the parts and hands them to LoadingSceneController, which moves the bar
 * and, when loading fails, brings out the retry button. The hint's text is shared: ChangeInfoTexts
 * changes it while all goes well, and the controller writes the failure into it.
 */
using Engine.Graphics;
using Engine.Interface;
using GameStateSystem;
using Models;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>What the player sees between two scenes. All that it needs is in memory anyway.</summary>
public static class LoadingScene
{
    public const string Name = "LoadingScene";

    const string Logo = "pictures/logo";

    /// <summary>
    /// Text keys from Loading.Hint1 to Loading.Hint14; the 14 is a count, so it has to grow with
    /// each hint added.
    /// </summary>
    public static readonly string[] Hints = [.. Enumerable.Range(1, 14).Select(i => $"Loading.Hint{i}")];

    static readonly ShapeLook
        rays = new("#FFFFFF33", "#FFFFFF00", 0) { Focus = Vector2.Zero, Rays = 14 },
        glow = new(default) { Focus = Vector2.Zero, Fill = new("#FFFFFFE6", "#FFF3D888", "#FFE9B000") };

    public static readonly SceneDefinition Definition = new(Name, Build) { Needs = ["pictures/icons", Logo] };

    static IEnumerable<SceneObject> Build()
    {
        var bar = Bar(0, "", Looks.SunFill, out var percentage);
        // Hidden and without an action: OfferRetry adds the action and shows it when loading has
        // failed.
        var retry = Button("Loading.Retry", Looks.Sun).Sized(560, 150).Hidden();
        var hint = Label(World.Current.ShowRandom.Pick(Hints), 30, Letters.Light);
        hint.Wraps = true;
        // Goes to two places: onto the plate below, where it runs, and to the controller, which
        // stops it on failure so that no hint replaces the message.
        var next = new ChangeInfoTexts { infoText = hint, infoStrings = Hints, SecondsEach = 4 };

        // Each shard's size follows from its height: the middle one, 420 high, is 285.6 wide and
        // has a bobbing height of 35.
        yield return Sheet("Loading", 0,
            new GameStateChanger { newState = GameState.LoadingState },
            new LoadingSceneController
            {
                loadingPercentageText = percentage, loadingBar = bar, retryButton = retry, messageText = hint, hints = next,
            },
            Layer("Sky", new Shape(new(default) { Fill = Palette.Noon })),
            Layer("Rays", new TurningRays(rays)).Pin(new(0.5f, 0.56f), 0, 0, 2600, 2600),
            Layer("Streaks", new FallingLight()),
            Plate(glow).Pin(new(0.5f, 0.56f), 0, 0, 900, 900),
            Shard(0.13f, 0.64f, 96, 2.9f), Shard(0.86f, 0.66f, 120, 3.3f), Shard(0.1f, 0.41f, 130, 3.1f),
            Shard(0.9f, 0.36f, 84, 2.7f), Shard(0.5f, 0.56f, 420, 2.4f),
            new Image { Sprite = World.Current.Content.Get<Sprite>(Logo), KeepsAspect = true }
                .Pin(new(0.5f, 0.84f), 0, 0, 960, 340),
            retry.Pin(new(0.5f, 0), 0, 330, 560, 150),
            Plate(Looks.Dusk, hint.Pin(new(0.5f, 1), 0, -18, 880, 84), bar.Pin(new(0.5f, 0), 0, 26, 880, 42))
                .Pin(new(0.5f, 0), 0, 64, 960, 176).With(next));
    }

    /// <summary>A crystal that floats at a point of the screen.</summary>
    static SceneObject Shard(float x, float y, float height, float seconds) =>
        Layer("Shard", new Crystal(), new Bobbing { Height = height / 12, Seconds = seconds })
            .Pin(new(x, y), 0, 0, height * 0.68f, height);
}
