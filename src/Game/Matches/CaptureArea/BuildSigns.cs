using _Utilities;
using Engine.Interface;
using static Game.Look.Widgets;

namespace GameCore.Multiplayer;

/// <summary>Floats a sign over own ground on which the player could build right now: the field itself does not tell.</summary>
public sealed class BuildSigns : SerializedFieldsSingleton<BuildSigns>
{
    const float Size = 84, Above = 24;

    readonly List<(ConstructionBaseController Ground, SceneObject Sign)> signs = [];

    /// <summary>The cheapest tower.</summary>
    public int Cost { get; init; }

    public void Watch(ConstructionBaseController ground)
    {
        var sign = Plate(Looks.Sun with { LipShare = 0, RadiusShare = 0.5f }, Icon("sign_plus", Size * 0.6f).Tinted(Palette.Ink));
        World.Spawn(sign.Sized(Size, Size).Hidden(), Self);
        signs.Add((ground, sign));
    }

    /// <summary>The ground whose sign a finger is on, also while that still grows.</summary>
    public ConstructionBaseController? GroundAt(Vector2 finger)
    {
        foreach (var (ground, sign) in signs)
        {
            if (!sign.Active) continue;
            var way = (sign.Box().FromScreen(finger) - sign.Box().Area.Center) * sign.LocalScale.X;
            if (way.Length() < Size * 0.6f) return ground;
        }
        return null;
    }

    protected override void OnLateUpdate()
    {
        var canBuild = ClientMatchManager.GamePlaying && UnitSpawner.Instance is not { IsDragActive: true }
            && ClientEnergyController.IsShown && ClientEnergyController.MyClientEnergyController?.CurrentEnergy >= Cost;
        var menu = TowerSpawner.Instance.OrNone()?.Menu;
        foreach (var (ground, sign) in signs)
        {
            var isFree = canBuild && ground.Exists() && ground.State.IsVisible && ground.State.Team == Architecture.ConnectionID
                && (menu?.Ground is null || menu.Ground == ground);
            if (isFree != sign.Active) Show(sign, isFree);
            if (!isFree) continue;
            var bob = MathF.Sin((float)World.Time.RealNow * 4) * 6;
            var place = BattleOverlay.PlaceOf(ground.Self.Position);
            sign.Pin(default, place.X - Size / 2, place.Y + Above + bob, Size, Size);
        }
    }

    static void Show(SceneObject sign, bool isShown)
    {
        sign.KillTweens();
        sign.Active = isShown;
        if (!isShown) return;
        sign.LocalScale = new(0.2f);
        sign.ScaleTo(1, 0.25f, Ease.OutBack).RealTime();
    }
}
