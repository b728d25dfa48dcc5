/*
 * Listens for changes of the energy multiplier and shows the value on a plate. The first change
 * starts the Open routine, which grows the plate in the middle and slides it to its own place;
 * later ones only punch it and replace the text.
 */
using Engine.Interface;
using static Game.Look.Widgets;

namespace GameCore.Multiplayer;

/// <summary>Tells that energy grows faster: large in the middle at first, then small beside the energy.</summary>
public sealed class EnergyMultiplierUI : Scenelet
{
    static readonly ShapeLook plate = Looks.SunFill with { RadiusShare = 0.36f, Rim = Color.White, RimWidth = 5, Edge = default };

    /// <summary>The middle of the field, seen from its own place.</summary>
    static readonly Vector2 middle = new(-470, 1050);

    readonly Text multiplierText = Label("", 40);
    readonly SceneObject parentObject;
    /// <summary>
    /// Set at the first change and not cleared, so the opening plays once.
    /// </summary>
    bool _isActive;

    public EnergyMultiplierUI()
    {
        // Only the plate is hidden; the outer object stays active, so this scenelet can run its
        // routine.
        parentObject = Plate(plate, multiplierText).Stretch().Hidden();
        _ = new SceneObject("EnergyMultiplier") { this, parentObject };
    }

    protected override void OnStart() => ClientMatchManager.EnergyMultiplierChanged += OnEnergyMultiplierChanged;

    /// <summary>
    /// The event is static and would otherwise keep calling a destroyed object.
    /// </summary>
    protected override void OnDestroyed() => ClientMatchManager.EnergyMultiplierChanged -= OnEnergyMultiplierChanged;

    void OnEnergyMultiplierChanged(float multiplier)
    {
        Show();
        // At most one decimal: 2 gives ×2, and 1.5 keeps its half in the culture's notation.
        multiplierText.Value = string.Create(Texts.Current.Culture, $"×{multiplier:0.#}");
    }

    void Show()
    {
        if (_isActive)
        {
            parentObject.PunchScale(0.4f, 0.5f, 4).RealTime();
            return;
        }
        _isActive = true;
        StartRoutine(Open());
    }

    IEnumerator<Wait> Open()
    {
        parentObject.Active = true;
        parentObject.Box().AnchoredPosition = middle;
        parentObject.LocalScale = default;
        yield return parentObject.ScaleTo(2, 0.75f, Ease.OutBack).RealTime();
        yield return Wait.Seconds(2);
        yield return parentObject.SlideTo(default, 0.4f, Ease.InOutCubic).ScaleTo(1, 0.4f, Ease.InOutCubic).RealTime();
        // Swings between 1 and 1.2 without end.
        parentObject.ScaleTo(1.2f, 1.5f, Ease.InOutSine).Repeat(back: true);
    }
}
