using CameraSystem;
using Engine.Interface;
using Engine.Physics;
using TagSystem;

namespace WeaponSystem;

/// <summary>Tells by colour what lies ahead, by arcs how hot the weapon is, and by four ticks that a shot has hit.</summary>
public sealed class CrosshairController : AutoSingleton<CrosshairController>
{
    public enum CrosshairState { NotTargeted, EnemyTargeted }

    const float ArcBegin = 48, ArcLength = 84, FarthestTarget = 3000, SecondsOfHit = 0.12f;

    public SceneObject middle = null!, hitmarker = null!;
    public Graphic targetedCrosshair = null!;
    public Image leftHeatBar = null!, rightHeatBar = null!;
    public Gradient heatBarGradient = null!;
    public SceneObject overHeatedTextObject = null!;
    public Text overHeatedTextMesh = null!;
    public float crosshairDetectionRange = 2, maxSpreadFactor = 3, _animDuration = 0.1f;
    public Color _defaultColor = new(1, 1, 1, 0.65f);

    CrosshairState _currentState;
    List<NpcTypeTag> _currentTargetTypes = [];
    RayHit _rcHit;
    Graphic _middleImage = null!;
    float _currentSpread;
    double hitUntil;
    bool _enabled = true;

    static readonly Func<Collider, bool> canBeHurt = static other => other.Self.GetAbove<IDamageable>() is not null;

    public CrosshairState CurrentState => _currentState;
    public float MAXSpreadFactor => maxSpreadFactor;
    public float MaxSpreadPosition { get; set; }

    /// <summary>Whether it is seen and looks for targets.</summary>
    public new bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;
            Show(value);
        }
    }

    protected override void OnStart()
    {
        _middleImage = middle.Require<Graphic>();
        hitmarker.Active = overHeatedTextObject.Active = false;
        var weapons = WeaponManager.Instance;
        weapons.OnZoomEnter += SetCrosshairImagesDisabled;
        weapons.OnZoomExit += SetCrosshairImagesEnabled;
        weapons.OnOverHeatStart += ShowOverHeatedText;
        weapons.OnOverHeatEnd += HideOverHeatedText;
    }

    protected override void OnUpdate()
    {
        if (Enabled && World.Time.Frame % 3 == 0) CheckDamageable();
        UpdateHeatBar();
        if (hitmarker.Active && World.Time.RealNow > hitUntil) hitmarker.Active = false;
    }

    /// <summary>
    /// A thick ray finds what is nearly aimed at, among those only who can be hurt: else it would meet the ground that it
    /// starts in. A thin one sees that no wall is between.
    /// </summary>
    public void CheckDamageable()
    {
        var (state, color) = (CrosshairState.NotTargeted, _defaultColor);
        if (CameraManager.Instance.MainCamera is { } eye)
        {
            var ray = new Ray(eye.Self.Position, eye.Self.Forward);
            var mask = ~Layers.Mask(Layers.CommandAreas);
            if (Physics.Current.RayCast(ray, FarthestTarget, mask, out _rcHit, crosshairDetectionRange, canBeHurt)
                && (!Physics.Current.RayCast(ray, _rcHit.Distance, mask, out var wall) || canBeHurt(wall.Collider)))
                (state, color) = Judge(_rcHit.Collider.Self.GetAbove<HpController>()?.TargetTypes ?? []);
        }
        _currentState = state;
        SetColor(color);
    }

    (CrosshairState, Color) Judge(List<NpcTypeTag> types)
    {
        _currentTargetTypes = types;
        if (Has("Ally")) return (CrosshairState.NotTargeted, new(0, 1, 0));
        return Has("Enemy") ? (CrosshairState.EnemyTargeted, new(1, 0, 0)) : (CrosshairState.NotTargeted, new(0.5f, 0.5f, 0.5f));
    }

    bool Has(string name)
    {
        foreach (var type in _currentTargetTypes)
            if (type.Name == name) return true;
        return false;
    }

    public void SetColor(Color color)
    {
        _middleImage.Color = targetedCrosshair.Color = color;
    }

    // ---- Heat ----

    public void UpdateHeatBar()
    {
        var heat = WeaponManager.Instance.OverHeatPercentage;
        var color = heatBarGradient.At(heat);
        leftHeatBar.Fill = rightHeatBar.Fill = (ArcBegin + heat * ArcLength) / 360;
        leftHeatBar.Color = rightHeatBar.Color = overHeatedTextMesh.Color = color;
    }

    public void ShowOverHeatedText() => overHeatedTextObject.Active = true;
    public void HideOverHeatedText() => overHeatedTextObject.Active = false;

    // ---- What is seen of it ----

    public void SetCrosshairImagesEnabled() => Show(true);
    public void SetCrosshairImagesDisabled() => Show(false);

    void Show(bool isSeen)
    {
        targetedCrosshair.Self.Active = middle.Active = isSeen;
    }

    /// <summary>Four ticks for a moment: the shot has told.</summary>
    public void ShowHit()
    {
        hitmarker.Active = true;
        hitUntil = World.Time.RealNow + SecondsOfHit;
    }

    public void Spread(float radiusIncrease)
    {
        if (Enabled && _currentSpread < MaxSpreadPosition) AnimateTargetedSpread(_currentSpread);
    }

    public void AnimateTargetedSpread(float currentSpread)
    {
        if (_currentState != CrosshairState.EnemyTargeted) return;
        targetedCrosshair.Self.ScaleTo(1.4f, _animDuration).RealTime().Then().ScaleTo(1, 2 * _animDuration);
    }

    public void ResetSpread() => _currentSpread = 0;
}
