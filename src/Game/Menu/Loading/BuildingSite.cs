/*
 * Films a 3D tower with its own camera into a Studio's picture and shows that through an Image, so
 * that the model can stand among flat interface parts. Build takes model and texture straight from
 * the content, so a scene that uses it should list Needs among its own.
 */
using Engine.Graphics;
using Engine.Interface;
using Game.Presentation;

namespace GameCore.UI;

/// <summary>A tower that is being built, with its crane at work.</summary>
static class BuildingSite
{
    const float Swing = 4, Seconds = 5;

    const string Tower = "models/tower_construction", Paint = "models/palette";

    public static readonly string[] Needs = [Tower, Paint];

    public static SceneObject Build(float size)
    {
        var (content, studio) = (World.Current.Content, new Studio { Size = new(size) });
        var paint = new Material(Shader.Diffuse) { MainTexture = content.Get<Texture>(Paint) };
        var tower = content.Get<Model>(Tower).Build(paint).At(default, new(0, 35, 0));
        // The model must have a part named "turret"; without it the next line fails.
        var crane = tower.Find("turret")!;
        crane.LocalAngles = new(0, 190, 0); // its load hangs in front
        crane.Add(new Sway { Degrees = Swing, Seconds = Seconds });
        return new SceneObject("BuildingSite")
        {
            studio,
            new Image { Sprite = studio.Picture.Whole, CatchesInput = false },
            new SceneObject("Eye")
            {
                new Camera { NearClip = 1, FarClip = 40, BlendSeconds = 0, FieldOfView = 24.5f, Clear = ClearMode.SolidColor, Background = default },
            }.At(new(0, 6.6f, -12), new(24, 0, 0)),
            tower,
        };
    }
}
