using Engine.Graphics;

namespace Engine.Desktop.Tests;

/// <summary>Draws small scenes and looks at the pixels.</summary>
[Collection("window")]
public sealed class PictureTests : IDisposable
{
    const int Side = 120;

    readonly World world = new();
    readonly DesktopWindow window;
    readonly Shapes shapes;

    public PictureTests()
    {
        window = new(world, new() { Size = (Side, Side), IsHidden = true });
        shapes = world.Slot<Shapes>();
        world.Spawn(new SceneObject("Camera").At(new(0, 0, -10)))
            .Add(new Camera { FieldOfView = 53.13f, Clear = ClearMode.SolidColor, Background = Color.Black });
    }

    public void Dispose() => window.Dispose();

    MeshRenderer Show(Mesh mesh, Shader shader, Color color, Vector3 at, Vector3 angles = default, float scale = 1) =>
        world.Spawn(new SceneObject().At(at, angles, scale))
            .Add(new MeshRenderer { Mesh = mesh, SharedMaterials = [new(shader, color)] });

    /// <summary>The colour at a point of the plane z = 0, of which the camera sees from -5 to 5.</summary>
    static Vector3 At(Texture picture, float x, float y)
    {
        var (column, row) = ((int)((x + 5) / 10 * Side), (int)((5 - y) / 10 * Side));
        var pixel = picture.Pixels.AsSpan((row * Side + column) * 4);
        return new(pixel[0], pixel[1], pixel[2]);
    }

    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 6, $"expected {expected}, got {actual}");

    [Fact]
    public void Right_is_right_and_up_is_up()
    {
        Show(shapes.Quad, Shader.Unlit, "#FF0000", new(3, 0, 0));
        Show(shapes.Quad, Shader.Unlit, "#00FF00", new(0, 3, 0));
        var picture = window.Picture();
        Near(new(255, 0, 0), At(picture, 3, 0));
        Near(new(0, 255, 0), At(picture, 0, 3));
        Near(default, At(picture, -3, 0));
        Near(default, At(picture, 0, -3));
    }

    [Fact]
    public void Backs_are_not_drawn_unless_the_mesh_is_thin()
    {
        var leaf = new Mesh(shapes.Quad.Vertices, shapes.Quad.Indices) { IsTwoSided = true };
        Show(shapes.Quad, Shader.Unlit, "#FF0000", new(-3, 0, 0), new(0, 180, 0));
        Show(leaf, Shader.Unlit, "#00FF00", new(3, 0, 0), new(0, 180, 0));
        var picture = window.Picture();
        Near(default, At(picture, -3, 0));
        Near(new(0, 255, 0), At(picture, 3, 0));
    }

    [Fact]
    public void The_sun_shines_from_its_side_and_throws_shadows_to_the_other()
    {
        Stage.Of(world).Daylight.SunDirection = new(-1, 0, -1);
        Show(shapes.Ball, Shader.Diffuse, Color.White, new(0, 0, -2), scale: 2);
        Show(shapes.Quad, Shader.Diffuse, Color.White, new(0, 0, 0.5f), scale: 12);
        var picture = window.Picture();
        Assert.True(At(picture, -0.7f, 0).X > At(picture, 0.7f, 0).X + 60, "the ball is brighter on the left");
        Assert.True(At(picture, -2.4f, 0).X > At(picture, 2.4f, 0).X + 60, "its shadow falls to the right");
    }

    [Fact]
    public void Of_many_lamps_the_strongest_shine()
    {
        var daylight = Stage.Of(world).Daylight;
        (daylight.Sun, daylight.AmbientIntensity, daylight.ReflectionIntensity) = (default, 0, 0);
        Show(shapes.Quad, Shader.Diffuse, Color.White, default, scale: 12);
        for (var i = 0; i < 9; i++)
            world.Spawn(new SceneObject().At(new(0, 0, -1))).Add(new PointLight { Intensity = i == 4 ? 1 : 0.001f });
        Assert.True(At(window.Picture(), 0, 0).X > 100);
    }

    [Fact]
    public void What_is_seen_through_shows_what_is_behind_whatever_came_first()
    {
        Show(shapes.Quad, Shader.Sprite, new(1, 0, 0, 0.5f), new(0, 0, -1), scale: 3);
        Show(shapes.Quad, Shader.Sprite, new(0, 0, 1), default, scale: 3);
        var (red, _, blue) = (At(window.Picture(), 0, 0).X, 0, At(window.Picture(), 0, 0).Z);
        Assert.InRange(red, 180, 195); // half the light, as a screen shows it
        Assert.InRange(blue, 180, 195);
    }

    [Fact]
    public void Skins_are_rows_of_the_palette_from_below()
    {
        var palette = new Texture(1, 2, [0, 255, 0, 255, 255, 0, 0, 255]) { IsSharp = true }; // green above red
        foreach (var skin in new[] { 0, 1 })
        {
            var corners = shapes.Quad.Vertices.Select(v => v with { Uv = new(0.5f, 0.25f) });
            var renderer =
                Show(new Mesh([.. corners], shapes.Quad.Indices), Shader.Unlit, Color.White, new(skin * 3, 0, 0));
            renderer.Material.MainTexture = palette;
            renderer.Material.TextureOffset = new(0, skin * 0.5f);
        }
        var picture = window.Picture();
        Near(new(255, 0, 0), At(picture, 0, 0));
        Near(new(0, 255, 0), At(picture, 3, 0));
    }

    [Fact]
    public void A_studio_makes_a_cut_out_picture_of_what_stands_in_it_alone()
    {
        Show(shapes.Quad, Shader.Unlit, "#0000FF", new(0, 0, 1), scale: 14);
        var studio = new Studio { Size = new(50, 50) };
        world.Spawn(new SceneObject("Studio")
        {
            studio,
            new SceneObject("Camera") { new Camera { FlatSize = 1 } }.At(new(0, 0, -10)),
            new SceneObject("Top")
            {
                new MeshRenderer { Mesh = shapes.Quad, Materials = [new(Shader.Unlit, "#FF0000")] },
            }.At(new(0, 0.5f, 0)),
            new SceneObject("Red glass")
            {
                new MeshRenderer { Mesh = shapes.Quad, Materials = [new(Shader.Sprite, new(1, 0, 0, 0.5f))] },
            }.At(new(0, 0.5f, -1)),
        });
        window.Picture();
        world.Spawn(new SceneObject("Poster"))
            .Add(new SpriteRenderer { Sprite = studio.Picture.Whole, PixelsPerUnit = 10 });
        var picture = window.Picture();
        Near(new(255, 0, 0), At(picture, 0, 1.2f));
        Near(new(0, 0, 255), At(picture, 0, -1.2f));
        Near(new(0, 0, 255), At(picture, -3, 3));
    }

    [Fact]
    public void Many_equal_meshes_take_one_call()
    {
        var material = new Material(Shader.Unlit);
        for (var i = 0; i < 200; i++)
            world.Spawn(new SceneObject().At(new(i % 20 * 0.4f - 4, i / 20 * 0.4f - 2, 0), default, 0.3f))
                .Add(new MeshRenderer { Mesh = shapes.Box, SharedMaterials = [material], CastsShadow = false });
        window.Picture();
        Assert.Equal((200, 1), (window.Statistics.Surfaces, window.Statistics.Calls));
    }

    [Fact]
    public void What_is_hidden_is_not_coloured()
    {
        var camera = Stage.Of(world).MainCamera!;
        (camera.Clear, Stage.Of(world).Daylight.Skybox) = (ClearMode.Skybox, new(Shader.Sky));
        Show(shapes.Ball, Shader.Unlit, "#FF0000", new(0, 0, 4), scale: 6); // the far ones came first
        Show(shapes.Quad, Shader.Unlit, "#00FF00", default, scale: 12);
        window.CountsPixels = true;
        var picture = window.Picture();
        Near(new(0, 255, 0), At(picture, 0, 0));
        Assert.Equal(1, window.Statistics.Screens, 0.01);

        Stage.Of(world).Covered = new(0, 0, 0.5f, 0.5f);
        picture = window.Picture();
        Near(new(0, 255, 0), At(picture, 0.5f, -0.5f));
        Assert.Equal(0.75, window.Statistics.Screens, 0.01);
    }

    [Fact]
    public void A_weak_device_colours_fewer_pixels_as_soon_as_it_is_asked_to()
    {
        Show(shapes.Quad, Shader.Unlit, Color.White, default, scale: 12);
        window.CountsPixels = true;
        foreach (var (tier, screens) in new[] { (QualityTier.High, 1), (QualityTier.Medium, 1), (QualityTier.Low, 0.75 * 0.75) })
        {
            Stage.Of(world).Quality = tier;
            window.Picture();
            Assert.Equal(screens, window.Statistics.Screens, 0.01);
        }
    }

    [Fact]
    public void An_idle_frame_allocates_nothing()
    {
        Show(shapes.Ball, Shader.Diffuse, Color.White, default);
        Show(shapes.Quad, Shader.Glow, Color.White, new(2, 0, 0));
        world.Spawn(new SceneObject()).Add(new PointLight());
        Stage.Of(world).MainCamera!.Self.Add(new PostProcessing());
        for (var i = 0; i < 30; i++) window.Frame();
        Assert.Equal(0, Allocated.By(() =>
        {
            for (var i = 0; i < 30; i++) window.Frame();
        }));
    }
}
