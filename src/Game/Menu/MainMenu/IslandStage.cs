using Engine.Graphics;
using Engine.Interface;
using Game.Presentation;

namespace GameCore.UI;

/// <summary>The player's arena as a floating island, alive behind the battle page.</summary>
public sealed class IslandStage : Scenelet
{
    const float FieldOfView = 40;
    const string Colors = "models/palette_";

    public static readonly string[] Needs =
        ["models/palette", "models/island", $"{Colors}tokyo", $"{Colors}dungeon", $"{Colors}courtyard"];

    readonly Material paint = new(Shader.Diffuse);
    string arena = "";
    SceneObject? sky;

    /// <summary>Tells the name of the arena that the player is in.</summary>
    public required Func<string> Arena { get; init; }
    public required SceneObject View { get; init; }

    /// <param name="arena">Tells the name of the arena that the player is in.</param>
    public static IEnumerable<SceneObject> Build(Func<string> arena)
    {
        yield return new SceneObject("Camera") { new Camera(), new PostProcessing() };
        // The own castle stands in front on the left. Looking a little below the island lifts it above the buttons.
        var view = new SceneObject("View") { new VirtualCamera { FieldOfView = FieldOfView } }.At(new(0, 24, -46), new(32, 0, 0));
        yield return new SceneObject("Centre") { new Sway { Degrees = 5, Seconds = 18 }, view }.At(default, new(0, 38, 0));
        yield return new SceneObject("Island") { new IslandStage { Arena = arena, View = view } };
    }

    protected override void OnCreated()
    {
        paint.SetFloat("_Rim", 0.12f);
        paint.SetFloat("_Gloss", 0);
        Paint();
        Self.Add(World.Content.Get<Model>("models/island").Build(paint).At(default, new(0, 180, 0)));
    }

    protected override void OnEnabled() => StartRoutine(Watch());

    IEnumerator<Wait> Watch()
    {
        for (; ; Paint()) yield return Wait.RealSeconds(1);
    }

    /// <summary>Each arena has its colours and its hour.</summary>
    void Paint()
    {
        var now = Arena();
        if (now == arena) return;
        arena = now;
        paint.MainTexture = World.Content.Find<Texture>($"{Colors}{now.ToLowerInvariant()}")
            ?? World.Content.Get<Texture>("models/palette");
        sky.OrNone()?.Destroy();
        View.Add(sky = Backdrop.Make(Palette.SkyOver(now), FieldOfView, center: 0.1f));
    }
}
