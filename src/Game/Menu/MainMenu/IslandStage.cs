using Engine.Graphics;
using Engine.Interface;
using Game.Look;
using Game.Presentation;

namespace GameCore.UI;

/// <summary>The player's arena as a floating island, alive behind the battle page.</summary>
public static class IslandStage
{
    const float FieldOfView = 40;

    public static readonly string[] Needs = ["models/palette", "models/island"];

    public static IEnumerable<SceneObject> Build(Gradient sky)
    {
        var content = World.Current.Content;
        var paint = new Material(Shader.Diffuse) { MainTexture = content.Get<Texture>("models/palette") };
        paint.SetFloat("_Rim", 0.12f);
        paint.SetFloat("_Gloss", 0);
        yield return new SceneObject("Camera") { new Camera(), new PostProcessing() };
        // The own castle stands in front on the left. Looking a little below the island lifts it above the buttons.
        yield return new SceneObject("Centre")
        {
            new Sway { Degrees = 5, Seconds = 18 },
            new SceneObject("View")
            {
                new VirtualCamera { FieldOfView = FieldOfView },
                Backdrop.Make(sky, FieldOfView, center: 0.1f),
            }.At(new(0, 24, -46), new(32, 0, 0)),
        }.At(default, new(0, 38, 0));
        yield return content.Get<Model>("models/island").Build(paint).At(default, new(0, 180, 0));
    }
}
