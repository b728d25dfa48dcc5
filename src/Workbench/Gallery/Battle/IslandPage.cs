using Engine.Graphics;

namespace Workbench.Gallery.Battle;

/// <summary>The floating island in its sky, slowly passing by.</summary>
static class IslandPage
{
    public static void Fill(World world)
    {
        world.Scenes.Define(new("Island", () => Build(world)) { Needs = ["models/palette", "models/island"] });
        world.Scenes.Load("Island");
    }

    static IEnumerable<SceneObject> Build(World world)
    {
        var sky = Daylight.Current.Skybox = new(Shader.Sky);
        sky.SetColor("_TopColor", "#3A63E8");
        sky.SetColor("_HorizonColor", "#CDEBFF");
        sky.SetColor("_BottomColor", "#8B86F2");
        var looks = new Looks(world.Content.Get<Texture>("models/palette"));
        yield return new SceneObject("Camera") { new Camera(), new PostProcessing() };
        yield return new SceneObject("Centre")
        {
            new Turner(),
            new SceneObject("View") { new VirtualCamera { FieldOfView = 40 }, new CameraNoise() }.At(new(0, 27, -44), new(30, 0, 0)),
        };
        yield return world.Content.Get<Model>("models/island").Build(looks.Scenery);
    }

    sealed class Turner : Scenelet
    {
        protected override void OnUpdate() => Self.Turn(new(0, 6 * World.Time.Delta, 0));
    }
}
