using Engine.Graphics;
using Engine.Interface;
using Game.Presentation;
using static Engine.Interface.Elements;

namespace GameCore.UI;

/// <summary>
/// A battlefield behind a page of the menu, with units that stand about in it. It is loaded when the page is first in
/// sight, and drawn only while it is.
/// </summary>
public sealed class FieldView : Scenelet
{
    /// <param name="Mode">What stands on the map.</param>
    public sealed record Scene(string Name, string Map, GameMode Mode, Vector3 Eye, Vector3 Angles, float FieldOfView, params Figure[] Cast)
    {
        internal string Key => $"stages/{Name}";
    }

    public readonly record struct Figure(string Unit, float X, float Z, float Yaw, bool IsFoe = false, float Y = 0);

    static readonly Vector2 size = new(1080, 1920);

    readonly Scene scene;
    bool isAsked;

    FieldView(Scene scene) => this.scene = scene;

    public static SceneObject Build(Scene scene) => Layer("Field", new FieldView(scene));

    static void Define(World world, Scene scene) => world.Content.Define(scene.Key, () => Stage(scene),
        [.. MapTemplates.Needs(scene.Map), "models/tower_construction", .. scene.Cast.SelectMany(figure => StandingFigure.Needs(world, figure.Unit)).Distinct()]);

    protected override void OnEnabled()
    {
        if (!isAsked) _ = Load();
    }

    async Task Load()
    {
        isAsked = true;
        Define(World, scene);
        if (await World.Content.Load<Template>(scene.Key) is not { } template || IsDestroyed) return;
        var picture = template.InstantiateIn(Self);
        picture.Require<Image>().Color = Color.White.Fade(0);
        _ = picture.FadeTo(1, 0.4f).RealTime();
    }

    static SceneObject Stage(Scene scene)
    {
        var studio = new Studio { Size = size };
        var map = MapTemplates.Build(scene.Map);
        map.Get<GameModeBasedActivator>()?.Destroy(); // the last match has no say in it
        map.Find(scene.Mode == GameMode.Clash ? "capture" : "clash")?.Destroy();
        var stage = Layer(scene.Name, studio, new Image { Sprite = studio.Picture.Whole, CatchesInput = false },
            new SceneObject("Eye") { new Camera { FieldOfView = scene.FieldOfView, Clear = ClearMode.SolidColor, Background = default } }.At(scene.Eye, scene.Angles), map);
        foreach (var (unit, x, z, yaw, isFoe, y) in scene.Cast)
            stage.Add(StandingFigure.Build(unit, isFoe).At(new(x, y, z), new(0, yaw, 0)));
        return stage;
    }
}
