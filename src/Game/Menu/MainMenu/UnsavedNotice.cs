using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>
/// Warns who plays where nothing can be written: a full disk, or a folder of somebody else. Without a linked account the
/// player would not be known the next time.
/// </summary>
public sealed class UnsavedNotice : Scenelet
{
    const float Seconds = 6;

    public static SceneObject Build()
    {
        var plate = Toast("Menu.NotSaved", "sign_cross").Pin(new(0.5f, 0), 0, 740, 980, 96).Hidden();
        return Sheet("Unsaved", 1, plate, new UnsavedNotice { Plate = plate });
    }

    public required SceneObject Plate { get; init; }

    protected override void OnStart()
    {
        if (ProtectedStorage.Current.IsKept) return;
        Plate.Active = true;
        Plate.ScaleTo(1, 0).RealTime().Then(Seconds).ScaleTo(0, 0.14f, Ease.InCubic).Then(() => Plate.Active = false);
    }
}
