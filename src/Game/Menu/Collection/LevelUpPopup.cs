/*
 * Tells the player of a new level, lists the perks it brings and lets the tower values grow. Open
 * waits for PopupManager to show the popup, and SetupPopup then fills the perks and the four
 * UpgradeStat rows before it starts the animation. The routine changes the level first and then
 * runs the rows one after another, each from its old value to its new one. Closing the popup stops
 * the routine wherever it stands.
 */
using ChestSystem;
using Engine.Interface;
using PopupSystem;
using static AnalyticManager;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The player has reached a new level: what it brings for good, and how his towers have grown.</summary>
public sealed class LevelUpPopup : APopupPanel
{
    public const string Key = "LevelUpPopup";

    const string BasePicture = CardFaces.Large + "base", TowerPicture = CardFaces.Large + "tower",
        Left = CardFaces.Large + "knight", Right = CardFaces.Large + "mrs_blaster";

    /// <summary>
    /// These are the pictures that the constructor and Build put on the page, so a change there has
    /// to be repeated here.
    /// </summary>
    public static readonly string[] Needs = [BasePicture, TowerPicture, Left, Right, ChestPictures.Of("relic")];

    static readonly Gradient sky = new("#2F66EA", "#5B78F2", "#8B78F2", "#4B35AE");
    static readonly ShapeLook
        rays = new("#FFFFFF3A", "#FFFFFF00", 0) { Focus = Vector2.Zero, Rays = 14 },
        star = new("#6FB4FF", "#1C4FD0", 10)
        {
            Form = Form.Star(12, 0.84f), Rim = Color.White, RimWidth = 18, Shadow = Palette.Shadow.Fade(0.4f), ShadowDrop = 18,
        },
        middle = new("#1C4FD0", 200) { Rim = "#153A9E", RimWidth = 10 };

    readonly Text levelValue = Label("", 280, Letters.Outlined with { OutlineWidth = 0.07f });
    readonly SceneObject perks = Column(4), perkPlate, badge, button;
    readonly UpgradeStat baseHitPointStat = new("heart"), baseDamageStat = new("sword"),
        sideHitPointStat = new("heart"), sideDamageStat = new("sword");
    readonly Sparks sparks = new();

    public LevelUpPopup()
    {
        badge = Plate(star, Plate(middle).Sized(336, 336), levelValue).Named("Badge");
        perkPlate = Plate(Looks.Violet with { LipShare = 0, Glint = default, Radius = 40 },
            Picture(ChestPictures.Of("relic")).Pin(new(0, 0.5f), 8, 24, 150, 150), perks.Pin(new(0, 0.5f), 176, 0)).Named("Perks");
        perks.Require<LineLayout>().Align = new(0, 0.5f);
        button = Button("Common.Continue", Looks.Sun with { RimWidth = 8 }, ClosePopup, 72).Named("Continue").Self;
    }

    public static async void Open(int level, List<Perk> perks)
    {
        if (await PopupManager.Show<LevelUpPopup>(Key) is { } popup) popup.SetupPopup(level, perks);
    }

    public static void ShowSample() => Open(5, [new() { Id = LevelTable.PerkId("DailyEpic") }]);

    /// <summary>
    /// Positions inside the page are in units of 1080 by 1920, and PageScale then scales the page
    /// as a whole. Sky, rays, glow and confetti lie outside it and keep their own measures.
    /// </summary>
    public static SceneObject Build()
    {
        var popup = new LevelUpPopup();
        var page = new SceneObject("Page").Pin(new(0.5f), 0, 0, 1080, 1920).With(
            Picture(Left).At(-64, 168, 452, 560), Picture(Right).At(704, 184, 428, 530),
            Layer("Sparks", popup.sparks).At(40, -112, 1000, 1000), popup.badge.At(260, 108, 560, 560),
            Label("Level.Up", 150, Letters.Banner).Pin(new(0.5f, 1), 0, -660),
            Tower("Level.Base", BasePicture, popup.baseHitPointStat, popup.baseDamageStat).At(24, 1024, 508, 364),
            Tower("Level.Towers", TowerPicture, popup.sideHitPointStat, popup.sideDamageStat).At(548, 1024, 508, 364),
            popup.perkPlate.At(28, 1424, 1024, 120), popup.button.At(230, 1620, 620, 168));
        page.LocalScale = new(Portraits.PageScale);
        return Layer(Key, popup, Layer("Sky", new Shape(new(default) { Fill = sky })),
            Layer("Rays", new TurningRays(rays)).Pin(new(0.5f, 1), 0, 950, 2700, 2700),
            Glow("#FFF3B090").Pin(new(0.5f, 1), 0, 200, 1200, 1200), Layer("Confetti", new Confetti()), page);
    }

    static SceneObject Tower(string name, string picture, UpgradeStat health, UpgradeStat damage) =>
        Plate(Looks.Paper, Picture(picture).At(-4, -128, 226, 260), Heading(name).Pin(new(0, 1), 236, -28),
            health.At(24, 104, 460, 112), damage.At(24, 228, 460, 112));

    public override void OnOpenPanel() => ScreenEvent.VevovuLevelUp();
    public override void OnClosePanel() => StopAllRoutines();

    /// <summary>
    /// Expects a newLevel of at least 1, since the stats are looked up at newLevel - 1. The popup
    /// can be filled again: old perk labels go first, in a loop that ends only because Destroy
    /// takes a child out of Children at once.
    /// </summary>
    public void SetupPopup(int newLevel, List<Perk> owned)
    {
        while (perks.Children.Count > 0) perks.Children[0].Destroy();
        foreach (var perk in PerkManager.Instance.Of(newLevel, owned)) perks.With(Label(perk.perkText.Key, 38, Letters.Light));
        perkPlate.Active = perks.Children.Count > 0;
        // Each line asks for 56 and the edges for 32, but the plate never gets lower than 120: one
        // perk gives 120 (from 88), two give 144, three give 200.
        perkPlate.Box().Height = Math.Max(120, 32 + 56 * perks.Children.Count);

        // Indexes into the list of levels, which starts at zero: level 5 compares entries 3 and 4.
        // At level 1 both are 0, so the values are shown without growth.
        var (now, before) = (newLevel - 1, Math.Max(0, newLevel - 2));
        var towers = AllTowerList.Instance;
        Show(towers.GetBaseTowerDto(), baseHitPointStat, baseDamageStat);
        Show(towers.GetGuardTowerDto(), sideHitPointStat, sideDamageStat);
        StopAllRoutines();
        StartRoutine(AnimateUIElements(newLevel));
        LevelUpTrackingEvent.HandleUserLevelUp($"{before}", $"{now}");

        void Show(TowerDto? tower, UpgradeStat health, UpgradeStat damage)
        {
            // As before is never above now, this one check on the count covers both reads below.
            if (tower?.TowerStatsForAllLevels is not { } levels || levels.Count <= now) return;
            health.SetUpUpgradeStat((float)levels[before].HitPoints, (float)levels[now].HitPoints);
            damage.SetUpUpgradeStat(levels[before].Damage, levels[now].Damage);
        }
    }

    /// <summary>The old level turns into the new one; then the towers grow, value by value.</summary>
    IEnumerator<Wait> AnimateUIElements(int newLevel)
    {
        // The old level stays for 1.1 s, of which the badge takes 0.4 s to grow. Yielding a tween
        // makes the routine wait for it, so the four rows of 0.5 s each follow the badge's punch
        // in turn. The button is there all the while, and the player may leave early.
        levelValue.Value = $"{newLevel - 1}";
        badge.LocalScale = new(0.3f);
        badge.ScaleTo(1, 0.4f, Ease.OutBack).RealTime();
        yield return Wait.RealSeconds(1.1);
        AudioManager.Play(UISounds.Instance?.GetHeroUpgradePopupOpeningSound());
        levelValue.Value = $"{newLevel}";
        sparks.Play();
        yield return badge.PunchScale(0.18f, 0.5f, 4).RealTime();
        foreach (var stat in (UpgradeStat[])[baseHitPointStat, baseDamageStat, sideHitPointStat, sideDamageStat])
            yield return stat.AnimateUIElements();
    }
}

/// <summary>A value that grows before one's eyes.</summary>
public sealed class UpgradeStat : BoxPart
{
    readonly Text stat = Label("", 34, Letters.Soft), statNew = Label("", 50, new(Palette.Gain));
    float value, valueNew;

    public UpgradeStat(string icon) => _ = new SceneObject("Stat")
    {
        this, new Shape(Looks.Tint), Icon(icon, 84).Pin(new(0, 0.5f), 16, 0),
        Row(12, stat, Icon("sign_right", 36).Tinted("#A48FD6"), statNew).Pin(new(0, 0.5f), 112, 0),
    };

    public void SetUpUpgradeStat(float statValue, float statValueNew)
    {
        (value, valueNew) = (statValue, statValueNew);
        stat.Value = Write(value);
        // Both numbers start at the old value; the second moves to valueNew only in
        // AnimateUIElements, so this method has to be called before that one.
        statNew.Value = Write(value);
    }

    /// <summary>
    /// The cast drops the fraction, so 12.9 is written as 12 and a running count shows whole
    /// numbers only.
    /// </summary>
    static string Write(float value) => Texts.Number((long)value);

    /// <summary>
    /// Returns the count's tween, not the punch, so that the caller can wait until the number has
    /// arrived.
    /// </summary>
    public Tween AnimateUIElements()
    {
        statNew.Self.PunchScale(0.2f, 0.5f, 3).RealTime();
        return this.Run(value, valueNew, 0.5f, now => statNew.Value = Write(now), Ease.OutCubic).RealTime();
    }
}
