/*
 * Celebrates one card's rise by a level, and tells subscribers once the player goes on. Open waits
 * for PopupManager to show the popup; SetupPopup then fills it with the state before the rise and
 * starts Celebrate, which turns the old level into the new one and pops the gains in one by one.
 * The continue button appears only near the end of that routine. OnClosePanel stops the routine,
 * raises CardUpgraded and hands over to the top bar.
 */
using Engine.Interface;
using PopupSystem;
using static AnalyticManager;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>A card has risen: its new level, and what it has gained.</summary>
public sealed class HeroUpgradePopup : APopupPanel
{
    public const string Key = "HeroUpgradePopup";

    const float CardScale = 1.9f;

    /// <summary>
    /// Subscribers live in a slot of the World rather than in a static field, so a handler has to
    /// be removed under the same World.Current it was added under.
    /// </summary>
    sealed class State
    {
        public Action? CardUpgraded;
    }

    /// <summary>The player has seen it, and gone on.</summary>
    public static event Action CardUpgraded
    {
        add => World.Current.Slot<State>().CardUpgraded += value;
        remove => World.Current.Slot<State>().CardUpgraded -= value;
    }

    readonly StageSky sky = new() { Height = 130 };
    readonly MovingArt art;
    readonly CardTile tile;
    readonly Sparks sparks = new();
    readonly Text cardNameText = Title("", Letters.Outlined), levelText = Label("", 110, Letters.Banner);
    readonly GainPlate healthStat = new("heart"), damageStat = new("sword"),
        healingStat = new("heart"), hitSpeedStat = new("glass", "%"), speedStat = new("boot", "%"), strengthStat = new("sword", "%");
    readonly SceneObject button;

    public HeroUpgradePopup()
    {
        // One CardArt is shared: the tile shows it, and MovingArt lays its film over it. The tile
        // is made first, since MovingArt expects the picture to be in its tile already.
        var still = new CardArt();
        tile = new(still);
        art = new(still);
        button = Button("Common.Continue", Looks.Sun with { RimWidth = 8 }, ClosePopup, 72)
            .Sounding(SoundType.HeroUpgradePopupClosing).Named("Continue").Self;
    }

    GainPlate[] Gains => [healthStat, damageStat, healingStat, hitSpeedStat, speedStat, strengthStat];

    /// <summary>The way on, for those who show newcomers around.</summary>
    public SceneObject Button => button;

    public static async void Open(Card card, int newLevel)
    {
        if (await PopupManager.Show<HeroUpgradePopup>(Key) is { } popup) popup.SetupPopup(card, newLevel);
    }

    public static async void ShowSample()
    {
        await AddressableUnitSpritesDownloader.FetchOnce(); // as the card's own page has done
        Open(CardsList.Instance.AllCardsList.GetCardByName("Drill")!, 6);
    }

    public static SceneObject Build()
    {
        var popup = new HeroUpgradePopup();
        var page = new SceneObject("Page").Pin(new(0.5f), 0, 0, 1080, 1920).With(
            popup.levelText.Pin(new(0.5f, 1), 0, -250), popup.cardNameText.Pin(new(0.5f, 1), 0, -410),
            Layer("Sparks", popup.sparks).At(90, 380, 900, 900),
            popup.tile.At(425, 687, CardTile.Size.X, CardTile.Size.Y),
            Row(32, [.. popup.Gains]).Pin(new(0.5f, 1), 0, -1190), popup.button.At(230, 1530, 620, 168));
        page.LocalScale = new(Portraits.PageScale);
        return Layer(Key, popup, popup.sky.Stretch(), Layer("Streaks", new FallingLight()),
            Layer("Confetti", new Confetti()), page);
    }

    public override void OnOpenPanel()
    {
        ScreenEvent.VevovuCardLevelUp();
        MainSceneAnalyticsEvent.Instance.TutorialAnalyticEvents(MenuDeed.UpgradeShown);
    }

    public void SetupPopup(Card card, int newLevel)
    {
        AudioManager.Play(UISounds.Instance?.GetHeroUpgradePopupOpeningSound());
        var row = GameTables.Current.Card(card.Name)!;
        // Built for newLevel - 1, the level the tile still shows at first; Celebrate reads the
        // gains from it. The card's row supplies the stats when AllCardsList has no definition to
        // give.
        var before = new CardValues(card, AllCardsList.Instance?.GetStatDefinition(card.Name) ?? row.ToStats(), row.Type, newLevel - 1);
        sky.Turn(StageSky.Rarities[(int)row.Rarity]);
        CardFaces.Show(tile, card);
        art.Card = card;
        tile.Level.Value = $"{newLevel - 1}";
        cardNameText.Value = CardFaces.NameOf(card);
        levelText.Localized = new("Hero.Upgraded") { ["LVL"] = newLevel };
        // A routine left from an earlier setup would go on changing the same level and plates.
        StopAllRoutines();
        StartRoutine(Celebrate(newLevel, before));
    }

    /// <summary>
    /// Runs in real time. The tile lands after 0.34 + 0.14 = 0.48 s, within the first wait of 0.7
    /// s. With three gains the button comes after about 0.7 + 0.35 + 3 * 0.12 + 0.3 = 1.71 s.
    /// </summary>
    IEnumerator<Wait> Celebrate(int newLevel, CardValues before)
    {
        button.Active = levelText.Self.Active = false;
        healthStat.Show(before.HealthGain);
        damageStat.Show(before.DamageGain);
        healingStat.Show(before.HealingGain);
        hitSpeedStat.Show(before.HitSpeedGain);
        speedStat.Show(before.SpeedGain);
        strengthStat.Show(before.StrengthGain);
        tile.Self.LocalScale = new(0.4f);
        tile.Self.LocalAngles = new(0, 0, -14);
        tile.Self.ScaleTo(CardScale * 1.08f, 0.34f, Ease.OutCubic).TurnTo(default, 0.34f, Ease.OutBack).RealTime().Then().ScaleTo(CardScale, 0.14f);
        yield return Wait.RealSeconds(0.7);
        tile.Level.Value = $"{newLevel}";
        tile.Self.PunchScale(0.14f, 0.5f, 3).RealTime();
        sparks.Play();
        Show(levelText.Self);
        yield return Wait.RealSeconds(0.35);
        foreach (var plate in Gains)
        {
            // GainPlate.Show has made plates without a gain inactive. Without this check the
            // static Show would switch them on again.
            if (!plate.Self.Active) continue;
            Show(plate.Self);
            yield return Wait.RealSeconds(0.12);
        }
        yield return Wait.RealSeconds(0.3);
        Show(button);
        art.Play();
    }

    static void Show(SceneObject part)
    {
        part.Active = true;
        part.LocalScale = new(0.001f);
        part.ScaleTo(1.12f, 0.18f, Ease.OutCubic).RealTime().Then().ScaleTo(1, 0.12f);
    }

    public override void OnClosePanel()
    {
        StopAllRoutines();
        // The picture is let go only after the fade, or the tile would empty before the player's
        // eyes.
        WhenFaded(() => art.Card = null);
        MainSceneAnalyticsEvent.Instance.TutorialAnalyticEvents(MenuDeed.UpgradeSeen);
        World.Slot<State>().CardUpgraded?.Invoke();
        if (!TopBarManager.InstanceExists) return;
        TopBarManager.Instance.IsLevelUpgrade = false;
        TopBarManager.Instance.RewardExpAnimation();
    }

    sealed class GainPlate : BoxPart
    {
        readonly Text words = Label("", 60, new("#B6F7A0"));

        readonly string sign;

        public GainPlate(string icon, string sign = "")
        {
            this.sign = sign;
            Plate(Looks.Dusk, this, Row(16, Icon(icon, 92), words)).Sized(330, 128);
        }

        /// <summary>Takes its place, and is not seen yet.</summary>
        public void Show(float gain)
        {
            // At most one decimal is written: 12.5 gives "+12.5", and 12 gives "+12". The sign is
            // appended outside the format, because a % inside a .NET number format would multiply
            // the value by 100.
            words.Value = $"+{gain.ToString("#,0.#", Texts.Current.Culture)}{sign}";
            Self.Active = gain > 0;
            Self.LocalScale = new(0.001f);
        }
    }
}
