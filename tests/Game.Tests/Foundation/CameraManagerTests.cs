using CameraSystem;
using Engine.Graphics;

namespace Game.Tests.Foundation;

public class CameraManagerTests : TestWorld
{
    readonly VirtualCamera main = new(), other = new() { Enabled = false };
    readonly CameraManager manager;
    readonly SceneObject rig, track = new("Track");

    public CameraManagerTests()
    {
        manager = new()
        {
            mainCamera = new(), mainVirtualCamera = main, dollyTrackTransform = track,
            fovSelectionList = [new(0.5f, 50), new(0.45f, 45), new(0.5625f, 56)],
        };
        world.DefineSettings<DeviceManager>();
        rig = world.Spawn(new SceneObject("Rig")
        {
            new SceneObject("Manager") { manager }, new SceneObject("Camera") { manager.mainCamera },
            new SceneObject("Main") { main }, new SceneObject("Other") { other }, track,
        });
    }

    [Theory]
    [InlineData(1080, 1920, 56)]
    [InlineData(1080, 2160, 50)]
    [InlineData(1080, 2250, 45)]
    [InlineData(1000, 2500, 50)]
    public void The_field_of_view_suits_the_shape_of_the_screen(int width, int height, float expected)
    {
        world.Slot<Screen>().Size = new(width, height);
        world.Run(manager.SetupCameraManager);
        Assert.Equal(expected, main.FieldOfView);
        Assert.Equal((0.1f, 10000f), (main.NearClip, main.FarClip));
        Assert.Equal(default, track.LocalPosition);
    }

    [Fact]
    public void A_tablet_sees_the_field_from_farther_away()
    {
        (world.Slot<Screen>().Size, world.Slot<Screen>().Inches) = (new(1536, 2048), 9.7f);
        world.Run(() =>
        {
            DeviceManager.FirstInitialize();
            manager.SetupCameraManager();
        });
        Assert.Equal(new Vector3(-1, 25, -15), track.LocalPosition);
    }

    [Fact]
    public void One_virtual_camera_is_live_at_a_time()
    {
        world.Run(() =>
        {
            manager.SetupCameraManager();
            manager.SwapCamera(other);
        });
        Assert.Equal((false, true), (main.Enabled, other.Enabled));
        Assert.Same(other, manager.ActiveVirtualCamera);
        Assert.Equal(10000, other.FarClip);
        world.Run(() => manager.SwapCamera(main));
        Assert.Equal((true, false), (main.Enabled, other.Enabled));
    }

    [Fact]
    public void A_server_looks_straight_down()
    {
        world.Run(manager.SetCameraForServer);
        world.Step();
        Assert.Equal(new Vector3(0, 32, 0), manager.mainCamera!.Self.LocalPosition);
        Assert.True(Vector3.Distance(-Vector3.UnitY, manager.mainCamera.Self.Forward) < 1e-3f);
    }

    [Theory]
    [InlineData(0, 180)]
    [InlineData(180.04f, 0)]
    public void Labels_lean_towards_the_side_that_the_player_looks_from(float rigTurn, float expected)
    {
        rig.LocalAngles = new(0, rigTurn, 0);
        var label = world.Spawn(new SceneObject("Label") { new CameraBillboard { useStraightAngles = true } });
        world.Step();
        var difference = Quaternion.Dot(label.Rotation, Angles.Rotation(-45, expected, 0));
        Assert.Equal(1, Math.Abs(difference), 3);
    }
}
