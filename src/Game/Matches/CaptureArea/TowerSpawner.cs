using CameraSystem;
using Engine.Interface;
using Engine.Physics;

namespace GameCore.Multiplayer;

/// <summary>Opens the menu of towers for own ground that the player taps.</summary>
public sealed class TowerSpawner : AutoSingleton<TowerSpawner>
{
    const float Reach = 1000;

    readonly List<RayHit> hits = [];
    ConstructionBaseController? pressed;

    /// <summary>Fingers on it do not mean the field.</summary>
    public Canvas? blockCanvas;

    /// <summary>The menu, which the spawner comes with.</summary>
    public TowerConstructionMenu? Menu
    {
        get;
        init => (field = value)?.Self.Add(this);
    }

    /// <summary>A finger means the ground on which it both begins and ends.</summary>
    protected override void OnUpdate()
    {
        if (Menu is null || Input.Current.Touches is not [var touch]) return;
        if (touch.Phase == TouchPhase.Began) pressed = GroundUnder(touch.Position);
        if (touch.Phase != TouchPhase.Ended || pressed.OrNone() is not { } ground || GroundUnder(touch.Position) != ground) return;
        if (Menu.Ground == ground) Menu.Close();
        else if (ground.State.IsVisible && ground.State.Team == ClientPlayerManager.MyPlayerInfo?.Id)
        {
            CardController.Instance?.ResetClickedSlot();
            PlacementGrid.Instance?.Hide();
            Menu.Open(ground);
        }
    }

    ConstructionBaseController? GroundUnder(Vector2 finger)
    {
        if (blockCanvas?.Hit(finger).Exists() == true) return null;
        if (BuildSigns.Instance?.GroundAt(finger) is { } signed) return signed;
        if (CardController.Instance?.SlotInUse is not null) return null;
        if (CameraManager.Instance.MainCamera is not { } camera) return null;
        Physics.Current.RayCastAll(camera.ScreenToRay(finger), Reach, Layers.Mask(Layers.Construction), hits);
        return hits is [var hit, ..] ? hit.Collider.Get<ConstructionBaseController>() : null;
    }
}
