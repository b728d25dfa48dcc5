using Engine.Graphics;
using Engine.Interface;
using Game.Presentation;

namespace GameCore.UI;

/// <summary>An arena's island in its own colours, on a stage whose picture lies on a page.</summary>
sealed class ArenaIsland : Scenelet
{
    /// <summary>Across which so much is seen; a larger picture shows more around the island.</summary>
    const float Width = 1300, FieldOfView = 26;
    static readonly Vector3 eye = new(0, 24, -46);

    readonly Material paint = new(Shader.Diffuse);
    readonly SceneObject place = new("Place");

    /// <summary>The menu's island is made of the same.</summary>
    public static string[] Needs => IslandStage.Needs;

    public static ArenaIsland Build(float size)
    {
        var (island, studio) = (new ArenaIsland(), new Studio { Size = new(size) });
        var down = MathF.Atan2(eye.Y, -eye.Z) * 180 / MathF.PI;
        var angle = MathF.Atan(MathF.Tan(FieldOfView * MathF.PI / 360) * size / Width) * 360 / MathF.PI;
        var view = new SceneObject("Eye") { new Camera { NearClip = 1, FarClip = 160, BlendSeconds = 0, FieldOfView = angle } }.At(eye, new(down, 0, 0));
        _ = new SceneObject("Island")
        {
            island, studio, new Image { Sprite = studio.Picture.Whole, CatchesInput = false },
            new SceneObject("Centre") { new Sway { Degrees = 5, Seconds = 18 }, view }.At(default, new(0, 38, 0)), island.place,
        };
        return island.Sized(size, size);
    }

    protected override void OnCreated()
    {
        paint.MainTexture = World.Content.Get<Texture>("models/palette");
        paint.SetFloat("_Rim", 0.12f);
        paint.SetFloat("_Gloss", 0);
        place.Add(World.Content.Get<Model>("models/island").Build(paint).At(default, new(0, 180, 0)));
    }

    public void Show(string arena) => paint.MainTexture = IslandStage.ColorsOf(arena);
}
