using System.Globalization;
using Engine.Interface;

namespace Units;

/// <summary>
/// The health bar over a unit. A troop's bar becomes bright with each hit and fades some seconds after the last; a
/// tower's always shows its number.
/// </summary>
public sealed class HpBar : Scenelet
{
    public enum HealthBarType { Friendly, Enemy, Neutral }

    const float Height = 50;

    public bool disableOnZeroHp;
    public float disableOnZeroHpDelay;
    public Box? barHolderTransform, fillImageTransform, reductionPercentTransform;
    public SceneObject? HPCanvasTransform;

    /// <summary>The two forms of the bar: with the number of the health, or without.</summary>
    public SceneObject? multipleHpBarHolder, singleHpBarHolder;
    public Graphic? fillImage, levelBGImageLeft, levelBGImageMiddle;
    public Image? reductionPercent;
    public Text? hpText;
    public List<Text> levelTexts = [];
    public Color friendlyColor, enemyColor, highlightColor, reductionPercentColor;
    public Vector3 friendlyTowerHPBarCanvasOffSet = new(0, 3.72f, -1.12f);
    public float HPBarMinAlpha = 0.294f, HPBarMaxAlpha = 1;
    public float HpBarDissapearTimeStep = 3;

    IUnitState? _unitState;
    Color _activeFillColor, _activeHighlightColor;
    float _defaultFillWidth, _maxHp, HpBarDissapearTimer;
    bool HpBarDissapearTimerEnable;
    double coveredUntil;

    public bool HPBarSetupDone { get; private set; }

    public void SetupHpBar(HealthBarType type, float maxHp, IUnitState unitState, bool isBase, bool isSideTower)
    {
        ConfigureHolders(singleHpBarHolderIsActive: false, multipleHpBarHolderIsActive: false);
        if (!HPBarSetupDone)
        {
            // The bar may be set up anew while it is not full: its whole width is the one it came with.
            _defaultFillWidth = fillImageTransform?.Width ?? 0;
            unitState.AddCallback(ZarnAssets.UnitState.Level, UpdateUnitLevelDisplay);
        }
        (_unitState, _maxHp) = (unitState, maxHp);
        if (reductionPercent.Exists()) reductionPercent.Color = reductionPercentColor;
        _activeHighlightColor = highlightColor;
        if (type != HealthBarType.Neutral)
        {
            _activeFillColor = type == HealthBarType.Enemy ? enemyColor : friendlyColor;
            Self.Active = true;
        }
        if (type == HealthBarType.Enemy && !isBase)
            ConfigureHolders(singleHpBarHolderIsActive: !isSideTower, multipleHpBarHolderIsActive: isSideTower);
        if (type == HealthBarType.Friendly && (isBase || isSideTower) && HPCanvasTransform.Exists())
            HPCanvasTransform.LocalPosition = friendlyTowerHPBarCanvasOffSet;
        if (isBase) ConfigureHolders(singleHpBarHolderIsActive: true, multipleHpBarHolderIsActive: false);
        Paint(fillImage, _activeFillColor);
        Paint(levelBGImageLeft, _activeFillColor);
        Paint(levelBGImageMiddle, _activeFillColor);
        HPBarSetupDone = true;
        UpdateUnitLevelDisplay();
        Write(maxHp);
    }

    static void Paint(Graphic? graphic, Color color)
    {
        if (graphic.Exists()) graphic.Color = color;
    }

    void Write(float health)
    {
        if (hpText.Exists()) hpText.Value = Math.Max(0, health).ToString(CultureInfo.InvariantCulture);
    }

    public void ConfigureHolders(bool singleHpBarHolderIsActive, bool multipleHpBarHolderIsActive)
    {
        if (singleHpBarHolder.Exists()) singleHpBarHolder.Active = singleHpBarHolderIsActive;
        if (multipleHpBarHolder.Exists()) multipleHpBarHolder.Active = multipleHpBarHolderIsActive && World.Time.Now >= coveredUntil;
    }

    /// <summary>Something else stands in its place for some seconds.</summary>
    public void Cover(double seconds) => coveredUntil = World.Time.Now + seconds;

    public void UpdateUnitLevelDisplay()
    {
        foreach (var text in levelTexts) text.Value = _unitState!.Level.ToString(CultureInfo.InvariantCulture);
    }

    public void UpdateHpBar(float currentHP, bool isTower, bool isBurnHp)
    {
        ConfigureHolders(singleHpBarHolderIsActive: false, multipleHpBarHolderIsActive: true);
        ShowWidths(_maxHp > 0 ? Math.Max(0, currentHP / _maxHp * _defaultFillWidth) : 0);
        Write(currentHP);
        if (!isBurnHp) Flash();
        if (currentHP > 0 || !disableOnZeroHp) TakeDamageState(isTower);
        else Delay(disableOnZeroHpDelay, DisableHpBar);
    }

    /// <summary>The strip shows what has just been lost.</summary>
    void ShowWidths(float width)
    {
        var old = fillImageTransform?.Width ?? 0;
        if (fillImageTransform.Exists()) fillImageTransform.Size = new(width, Height);
        if (!reductionPercentTransform.Exists()) return;
        reductionPercentTransform.Size = new(Math.Max(0, old - width), Height);
        reductionPercentTransform.AnchoredPosition = reductionPercentTransform.AnchoredPosition with { X = width };
        if (reductionPercent.Exists()) reductionPercent.Fill = 1;
    }

    void Flash()
    {
        if (reductionPercent.Exists()) reductionPercent.FillTo(0, 0.3f);
        if (fillImage.Exists()) fillImage.TintTo(_activeHighlightColor, 0.1f).Then().TintTo(_activeFillColor, 0.2f);
    }

    public void TakeDamageState(bool isTower)
    {
        if (!isTower) DisableHpTextCounter();
        HpBarBackgroundAlphaIncrease();
        if (!isTower) (HpBarDissapearTimer, HpBarDissapearTimerEnable) = (0, true);
    }

    public void NoDamageState() => HpBarBackgroundAlphaDecrease();

    protected override void OnLateUpdate()
    {
        if (!HpBarDissapearTimerEnable) return;
        HpBarDissapearTimer += World.Time.Delta;
        if (HpBarDissapearTimer < HpBarDissapearTimeStep) return;
        HpBarBackgroundAlphaDecrease();
        HpBarDissapearTimerEnable = false;
    }

    public void HpBarBackgroundAlphaIncrease() => SetAlpha(HPBarMaxAlpha);

    public void HpBarBackgroundAlphaDecrease()
    {
        SetAlpha(HPBarMinAlpha);
        DisableHpTextCounter();
    }

    void SetAlpha(float alpha)
    {
        if (!barHolderTransform.Exists()) return;
        if (barHolderTransform.Get<CanvasGroup>() is { } whole)
        {
            whole.Alpha = alpha;
            return;
        }
        Fade(barHolderTransform.Self);
        if (barHolderTransform.Self.Children.Count > 1) Fade(barHolderTransform.Self.Children[1]);

        void Fade(SceneObject element)
        {
            if (element.Get<Graphic>() is { } graphic) graphic.Color = graphic.Color with { A = alpha };
        }
    }

    public void DisableHpTextCounter()
    {
        if (hpText.Exists()) hpText.Self.Active = false;
    }

    public void DisableHpBar() => Self.Active = false;
}
