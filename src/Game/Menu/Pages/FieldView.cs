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
    /// <param name="FieldOfView">From top to bottom, on the usual screen.</param>
    public sealed record Scene(string Name, string Map, GameMode Mode, Vector3 Eye, Vector3 Angles, float FieldOfView, params Figure[] Cast)
    {
        internal string Key => $"stages/{Name}";

        /// <summary>How far it stays away from the upper and lower edge.</summary>
        public (float Top, float Bottom) Margins { get; init; }

        /// <summary>A model that stands in the middle.</summary>
        public string? Prop { get; init; }
    }

    public readonly record struct Figure(string Unit, float X, float Z, float Yaw, bool IsFoe = false, float Y = 0, float Size = 1);

    const float Width = 1080, Height = 1920;

    readonly Scene scene;
    readonly int page;

    FieldView(Scene scene, int page) => (this.scene, this.page) = (scene, page);

    public static SceneObject Build(Scene scene, int page) => Layer("Field", new FieldView(scene, page));

    static void Define(World world, Scene scene) => world.Content.Define(scene.Key, () => Stage(scene),
    [
        .. MapTemplates.Needs(scene.Map),
        .. scene.Prop is { } prop ? (string[])[$"models/{prop}"] : [],
        .. scene.Cast.SelectMany(figure => StandingFigure.Needs(world, figure.Unit)).Distinct(),
    ]);

    /// <summary>When the menu opens, all pages are on for a moment.</summary>
    protected override void OnUpdate()
    {
        if (Math.Abs(UIFitAndSlideController.Instance.Place - page) >= 1) return;
        Enabled = false;
        _ = Load();
    }

    async Task Load()
    {
        var world = World;
        if (world.IsRealTime) await Task.Run(() => StandingFigure.ReadTables(world));
        Define(world, scene);
        if (await world.Content.Load<Template>(scene.Key) is not { } template || IsDestroyed) return;
        var picture = template.InstantiateIn(Self);
        picture.Require<Image>().Color = Color.White.Fade(0);
        _ = picture.FadeTo(1, 0.4f).RealTime();
        foreach (var (unit, x, z, yaw, isFoe, y, size) in scene.Cast)
        {
            await world.Scheduler.NextFrame(); // all at once would be felt; so they gather while the picture comes
            if (picture.IsDestroyed) return;
            var figure = StandingFigure.Build(unit, isFoe).At(new(x, y, z), new(0, yaw, 0));
            figure.LocalScale *= size;
            picture.Add(figure);
        }
    }

    static SceneObject Stage(Scene scene)
    {
        // Whatever the screen's form, as much is seen from left to right.
        var (screen, scale, margins) = (Screen.Current.Size, Portraits.PageScale, scene.Margins);
        var height = Width * screen.Y / screen.X - (margins.Top + margins.Bottom) * scale;
        var spread = MathF.Tan(scene.FieldOfView * MathF.PI / 360) / (Height - margins.Top - margins.Bottom);
        var fieldOfView = MathF.Atan(spread * height) * 360 / MathF.PI;
        var studio = new Studio { Size = new(Width, height) };
        var map = MapTemplates.Build(scene.Map);
        map.Get<GameModeBasedActivator>()?.Destroy(); // the last match has no say in it
        map.Find(scene.Mode == GameMode.Clash ? "capture" : "clash")?.Destroy();
        var stage = Layer(scene.Name, studio,
            new Image { Sprite = studio.Picture.Whole, CatchesInput = false },
            new SceneObject("Eye") { new Camera { FieldOfView = fieldOfView, Clear = ClearMode.SolidColor, Background = default } }
                .At(scene.Eye, scene.Angles),
            map);
        if (scene.Prop is { } prop)
        {
            var colours = World.Current.Content.Get<MaterialList>(UnitMaterials.KeyOf("own")).Materials[0];
            stage.Add(World.Current.Content.Get<Model>($"models/{prop}").Build(colours));
        }
        return stage.Stretch(new Margins(0, margins.Top * scale, 0, margins.Bottom * scale));
    }
}
