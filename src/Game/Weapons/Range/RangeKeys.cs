using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace WeaponSystem;

/// <summary>While the mouse looks around it can press nothing: keys stand in place of the buttons then.</summary>
static class RangeKeys
{
    static readonly ShapeLook cap = Looks.Pale with
    { Radius = 14, RadiusShare = 0, RimWidth = 0, Glint = default, Sheen = default, ShadowDrop = 4, ShadowBlur = 8 };

    /// <summary>Shows the buttons, or their keys.</summary>
    /// <param name="other">The weapon that a switch would bring.</param>
    public static SceneObject Or(SceneObject buttons, Image other)
    {
        var keys = Layer("Keys",
            Hint(Icon("sign_left", 56).Tinted(Color.White).Pin(new(0, 0.5f), 20, 0, 56, 56), Cap("Esc", 72)).Pin(new(0, 1), 24, -40, 184, 112),
            Hint(other.Pin(new(0, 0.5f), 24, 0, 272, 120), Cap("Q")).Pin(new(0, 0), 24, 56, 416, 144),
            Hint(Sign("sign_refresh"), Cap("R")).Pin(new(0, 0), 464, 56, 144, 144),
            Hint(Sign("sign_search"), RightButton()).Pin(new(0, 0), 628, 56, 144, 144), Mode().Pin(new(0, 0), 24, 392, 280, 96));
        return Layer("Hands", buttons, keys).Follows(static () => Engine.Input.Current.IsPointerLocked,
            looksAround => (buttons.Active, keys.Active) = (!looksAround, looksAround));
    }

    static SceneObject Hint(IScenePart what, SceneObject key) => Plate(Looks.Dusk, what, key.Pin(new(1, 0), -14, 14));

    static Image Sign(string icon) => Icon(icon, 76).Tinted(Color.White).Pin(new(0, 1), 16, -16, 76, 76);

    static SceneObject Cap(string letter, float width = 44) => Plate(cap, Label(letter, 28).Stretch(new Margins(0, 0, 0, 4))).Named(letter).Sized(width, 44);

    static SceneObject RightButton() =>
        Plate(cap with { Radius = 20 }, Plate(new(Looks.Sky.Top, 8)).Pin(new(1, 1), -5, -5, 15, 22)).Named("Mouse").Sized(44, 60);

    /// <summary>How the weapon fires, if one can choose.</summary>
    static SceneObject Mode()
    {
        var name = Label("", 32, Letters.Light).Pin(new(0, 0.5f), 28);
        name.Follows(static () => Current?.currentShootingMode, mode => name.Localized = new($"Range.{mode}"));
        var hint = Hint(name, Cap("E"));
        return Layer("Mode", hint.Stretch()).Follows(static () => Current?.availableShootingModes.Count > 1, canChoose => hint.Active = canChoose);
    }

    static Weapon? Current => WeaponManager.Instance.CurrentWeapon.OrNone();
}
