using CameraSystem;
using Engine.Graphics;

namespace GameCore.Multiplayer;

/// <summary>The first look at the battlefield: one of several ways to the place from which the match is seen.</summary>
public sealed class StartGameCameraAnimation : Scenelet
{
    const float Seconds = 1.6f;

    /// <summary>Places near the field, and where they look.</summary>
    static readonly (Vector3 Place, Vector3 Angles)[] beginnings =
    [
        (new(0, 19, -6), new(46, 0, 0)), // the enemy's base, from the middle
        (new(-13, 21, -10), new(48, 36, 0)), (new(13, 21, -10), new(48, -36, 0)), // along the lanes
        (new(0, 26, 2), new(84, 0, 0)), // a bird's
    ];

    readonly VirtualCamera view = new() { Priority = 20 };

    public StartGameCameraAnimation() => _ = new SceneObject("FirstLook") { this, view };

    /// <summary>Where the way ends.</summary>
    public required SceneObject Home { get; init; }

    protected override void OnStart()
    {
        (Self.LocalPosition, Self.LocalAngles) = World.ShowRandom.Pick(beginnings);
        StartRoutine(Fly());
    }

    IEnumerator<Wait> Fly()
    {
        yield return Wait.While(static () => MatchmakingAnimations.Instance is { IsOpen: false });
        view.FieldOfView = CameraManager.Instance.MainVirtualCamera?.FieldOfView ?? view.FieldOfView;
        yield return Self.MoveLocalTo(Home.LocalPosition, Seconds, Ease.InOutCubic)
            .TurnTo(Home.LocalAngles, Seconds, Ease.InOutCubic).RealTime();
        Self.Destroy();
    }
}
