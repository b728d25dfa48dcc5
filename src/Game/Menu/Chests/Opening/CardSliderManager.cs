using Engine.Interface;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Counts new copies into their card's bar, one by one, and says when there are enough for the next level.</summary>
public sealed class CardSliderManager : Scenelet
{
    const float PauseBefore = 0.55f, PauseAfter = 0.9f, PerCopy = 0.1f, Longest = 2;

    readonly Slider sliderBar;
    readonly Text cardRequiredText;
    readonly SceneObject onUpgrade, sliderObject, newCard;
    Routine? counting;

    public CardSliderManager()
    {
        sliderBar = Bar(0, "", Looks.BlueFill, out cardRequiredText).Stretch();
        (cardRequiredText.FontSize, cardRequiredText.CountsEvenly) = (46, true);
        onUpgrade = UpgradeArrow().Pin(new(0, 0.5f), -40, 6, 96, 106);
        sliderObject = Plate(new(Color.White, 60) { RadiusShare = 0.5f, Shadow = Palette.Shadow.Fade(0.3f), ShadowDrop = 8, ShadowBlur = 12 },
            sliderBar.Stretch(6), onUpgrade).Stretch();
        newCard = Plate(Looks.Leaf with { Glint = default, Sheen = default, LipShare = 0.08f, RadiusShare = 0.5f },
            Label("Chests.NewCard", 50).Stretch(new Margins(24, 0, 24, 6))).Stretch();
        _ = new SceneObject("CardSlider") { this, sliderObject, newCard }.Sized(446, 80).Hidden();
    }

    /// <summary>The last copy has been counted for a while.</summary>
    public bool AllCardsHasBeenTaked { get; set; }

    /// <summary>Copies that the next level takes; 0 when there is none.</summary>
    public int UpgradeCardCost { get; private set; }

    /// <summary>Spare copies that the player has now, with those that have just come.</summary>
    public int AmountCardCost { get; private set; }

    public bool CanUpgrade => UpgradeCardCost > 0 && CheckIsUpgradable(AmountCardCost, UpgradeCardCost);

    public static bool CheckIsUpgradable(int amount, int needAmount) => amount >= needAmount;

    /// <summary>Begins to count.</summary>
    /// <param name="standing">With the new copies already in it.</param>
    public void SetCardAmaount(CardStanding standing, int amount)
    {
        StopSliderCoroutine();
        (AmountCardCost, UpgradeCardCost) = (standing.Copies, standing.Needed);
        var isNew = standing.Level <= 1 && standing.Copies == amount - 1; // the first copy is the card itself
        Self.Active = true;
        (sliderObject.Active, newCard.Active) = (!isNew, isNew);
        (isNew ? newCard : sliderObject).LocalScale = new(0.01f);
        (isNew ? newCard : sliderObject).ScaleTo(1, 0.24f, Ease.OutBack).RealTime();
        counting = StartRoutine(isNew || UpgradeCardCost == 0 ? JustShow() : SliderCardTakenAnimation(amount));
    }

    IEnumerator<Wait> JustShow()
    {
        Show(1, "Card.TopLevel", Looks.SunFill);
        onUpgrade.Active = false;
        yield return Wait.RealSeconds(PauseBefore + PauseAfter);
        AllCardsHasBeenTaked = true;
    }

    IEnumerator<Wait> SliderCardTakenAnimation(int amount)
    {
        var before = Math.Max(0, AmountCardCost - amount);
        Show(before);
        yield return Wait.RealSeconds(PauseBefore);
        var pause = Math.Min(PerCopy, Longest / amount);
        for (var copies = before + 1; copies <= AmountCardCost; copies++)
        {
            var wasEnough = onUpgrade.Active;
            Show(copies);
            if (!wasEnough && onUpgrade.Active) Celebrate();
            sliderObject.KillTweens();
            sliderObject.LocalScale = new(1.09f);
            sliderObject.ScaleTo(1, 0.1f, Ease.OutQuad).RealTime();
            AudioManager.Instance?.PlayAudio(UISounds.Instance?.GetCardClickSound(), AudioManager.PlayMode.Single, 0.3f,
                1 + 0.5f * Math.Min(1, (float)copies / UpgradeCardCost), AudioManager.AudioMixerType.UISfx); // it climbs as the bar fills
            yield return Wait.RealSeconds(pause);
        }
        yield return Wait.RealSeconds(PauseAfter);
        AllCardsHasBeenTaked = true;
    }

    void Celebrate()
    {
        onUpgrade.LocalScale = new(0.01f);
        onUpgrade.ScaleTo(1.3f, 0.16f, Ease.OutCubic).RealTime().Then().ScaleTo(1, 0.12f);
        AudioManager.Play(UISounds.Instance?.GetCollectedTickSound(), 0.6f);
    }

    void Show(int copies)
    {
        onUpgrade.Active = CheckIsUpgradable(copies, UpgradeCardCost);
        Show((float)copies / UpgradeCardCost, $"{copies}/{UpgradeCardCost}", onUpgrade.Active ? Looks.LeafFill : Looks.BlueFill);
    }

    void Show(float share, string words, in ShapeLook fill)
    {
        sliderBar.Value = share;
        sliderBar.Fill!.Self.Require<Shape>().Look = fill;
        cardRequiredText.Key = words;
    }

    public void StopSliderCoroutine()
    {
        counting?.Stop();
        AllCardsHasBeenTaked = false;
    }

    /// <summary>Hides the bar.</summary>
    public void ResetSequance()
    {
        StopSliderCoroutine();
        Self.Active = false;
    }
}
