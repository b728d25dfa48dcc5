using Engine.Graphics;

namespace Engine.Tests.Graphics;

public class CameraTests : TestWorld
{
    readonly SceneObject eye;
    readonly Camera camera;

    public CameraTests()
    {
        world.Slot<Screen>().Size = new(1000, 2000);
        eye = world.Spawn(new SceneObject("Camera"));
        camera = eye.Add(new Camera { FieldOfView = 90, BlendSeconds = 1 });
    }

    static void Near(Vector3 expected, Vector3 actual, float tolerance = 1e-2f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"expected {expected}, got {actual}");

    [Theory]
    [InlineData(0, 0, 10, 500, 1000)]
    [InlineData(5, 0, 10, 1000, 1000)] // right in the world is right in the picture
    [InlineData(0, 10, 10, 500, 2000)] // and up is up
    public void Points_appear_where_one_expects_them(float x, float y, float z, float pixelX, float pixelY) =>
        Near(new(pixelX, pixelY, z), camera.WorldToScreen(new(x, y, z)));

    [Fact]
    public void What_is_behind_the_camera_has_a_negative_distance() =>
        Assert.True(camera.WorldToScreen(new(0, 0, -3)).Z < 0);

    [Theory]
    [InlineData(0)]
    [InlineData(7)] // without perspective
    public void The_ray_through_a_pixel_meets_what_appears_there(float flatSize)
    {
        camera.FlatSize = flatSize;
        eye.Position = new(1, 20, -15);
        eye.LocalAngles = new(60, 30, 0);
        var point = new Vector3(2, 0, -4);
        var ray = camera.ScreenToRay(camera.WorldToScreen(point).AsVector2());
        Near(point, ray.At(ray.ToHeight(0)!.Value));
    }

    [Fact]
    public void A_view_sees_what_is_in_the_picture_and_no_more()
    {
        var view = new View();
        view.Begin(camera.View * camera.Projection, eye.Position, eye.Rotation);
        Assert.True(view.Sees(new(0, 0, 10), 1));
        Assert.True(view.Sees(new(5.5f, 0, 10), 1)); // half in
        Assert.False(view.Sees(new(9, 0, 10), 1));
        Assert.False(view.Sees(new(0, 0, -5), 1));
        Assert.False(view.Sees(new(0, 0, 2000), 1));
    }

    VirtualCamera Place(string name, Vector3 at, int priority) =>
        world.Spawn(new SceneObject(name).At(at)).Add(new VirtualCamera { Priority = priority });

    [Fact]
    public void The_camera_glides_to_the_virtual_camera_that_matters_most()
    {
        var home = Place("Home", new(0, 0, 0), 10);
        world.Step();
        Near(default, eye.Position);
        var scope = Place("Scope", new(10, 0, 0), 20);
        scope.FieldOfView = 10;
        world.Advance(0.5);
        Near(new(5, 0, 0), eye.Position, 0.2f);
        world.Advance(0.6);
        Near(new(10, 0, 0), eye.Position);
        Assert.Equal(10, camera.FieldOfView);
        Assert.True(scope.IsLive);
        scope.Enabled = false;
        world.Advance(1.1);
        Near(default, eye.Position);
        Assert.True(home.IsLive);
        (scope.Enabled, scope.IsCut) = (true, true);
        world.Step();
        Near(new(10, 0, 0), eye.Position);
    }

    [Fact]
    public void A_dolly_drives_along_with_its_target_and_comes_back_to_exactly_zero()
    {
        var track = world.Spawn(new SceneObject("Track"))
            .Add(new DollyTrack { Points = [new(0, 5, 0), new(0, 6, 4), new(0, 5, 10)] });
        var ride = Place("Ride", default, 10);
        ride.Damping = 0;
        var dolly = ride.Self.Add(new TrackedDolly { Track = track, PathPosition = 1 });
        world.Step();
        Near(new(0, 5, 10), eye.Position);
        ride.Follow = world.Spawn(new SceneObject("Base").At(new(0, 0, -30)));
        world.Advance(1);
        Assert.Equal(0, dolly.PathPosition);
        Near(new(0, 5, 0), eye.Position);
    }

    [Fact]
    public void An_impulse_shakes_the_camera_and_leaves_it_where_it_was()
    {
        Place("Home", default, 10);
        world.Step();
        world.Spawn(new SceneObject("Blast")).Add(new ImpulseSource()).Generate(0.2f);
        world.Step();
        Assert.InRange(eye.Position.Y, -0.2f, -0.05f);
        world.Advance(0.5);
        Near(default, eye.Position, 1e-4f);
    }
}
