/*
 * Shows the king's journey: a head with the player's level and progress, and below it a scrolling
 * column with a row for each level. Opening it asks the backend for the levels, and the answer
 * rebuilds the whole column and scrolls to the next reward. A claim shows what it brought and then
 * loads again, so the rows follow the backend's answer and are not changed on the spot. The head
 * is separate from this and follows the player's experience points.
 */
using ChestSystem;
using DataManagement;
using Engine.Interface;
using GameCore.ProfileSystem;
using LevelSystem;
using PopupSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>A reward for every level that the player reaches.</summary>
public sealed class KingsJourneyPopupPanel : APopupPanel
{
    public const string Key = "KingsJourneyPopup";

    /// <summary>
    /// Step is the height of a row, 204, plus the column's gap of 20. The scrolling counts in it,
    /// so it must change with either.
    /// </summary>
    const float Top = 572, Step = 224;

    readonly SceneObject contentAreaTransform = Column(20).Padded(new(24, 16, 24, 60)), loadingObj = Layer("Loading", new WaitingRing()).Hidden();
    readonly ScrollView _scrollRect;
    readonly Slider _levelSliderBar;
    readonly Text levelText, nextLevelText, experience;

    KingsJourneyPopupPanel()
    {
        _scrollRect = TrackPage.Column(contentAreaTransform, Top);
        _levelSliderBar = Bar(0, "", Looks.BlueFill, out experience).At(164, 40, 700, 56);
        experience.FontSize = 36;
        var next = Medal("", MedalLook.Ahead, out nextLevelText).At(892, 12, 112, 112);
        Layer(nameof(KingsJourneyPopupPanel), this,
            JourneySky.Build(),
            MainPanel.Upright(
                JourneySky.Mountain(),
                Label("Journey.Kings", 88, Letters.Outlined).Pin(new(0, 1), 40, -44),
                Label("Journey.Journey", 88, Letters.Outlined).Pin(new(0, 1), 40, -134),
                Plate(Looks.Dusk with { Radius = 32 },
                    Medal("", MedalLook.Level, out levelText).At(14, -6, 140, 140),
                    _levelSliderBar,
                    next).At(24, 420, 1032, 136),
                _scrollRect,
                loadingObj.At(470, 900, 140, 140),
                CloseButton(ClosePopup).At(952, 24, 104, 104)));
        // Comes last, because the texts and the medal that it fills are only made while the page
        // above is built.
        Follow(next);
    }

    public static SceneObject Build() => new KingsJourneyPopupPanel().Self;

    /// <summary>The head tells how far the next level is.</summary>
    void Follow(SceneObject next) => _levelSliderBar.Follows(static () => ProfileManager.Instance.MyProfileInfo?.XPPoint ?? 0, points =>
    {
        var level = LevelListManager.Instance.GetMyLevelInfo(points);
        // Points count from the very start, and the level's own start is taken off: with 340
        // points and a level that begins at 300, 40 are within. If that level takes 100, the bar
        // stands at 0.4 and reads 40/100.
        var (within, isTop) = (points - level.cumulativeExpNeeded, level.level == Levels.Highest);
        levelText.Value = $"{level.level}";
        nextLevelText.Value = $"{level.level + 1}";
        // The highest level has nothing ahead, so the medal goes, the bar is full and the total is
        // shown instead of a share.
        next.Active = !isTop;
        _levelSliderBar.Value = isTop ? 1 : (float)within / level.maxPoint;
        experience.Value = isTop ? Texts.Number(points) : $"{Texts.Number(within)}/{Texts.Number(level.maxPoint)}";
    });

    public override void OnOpenPanel()
    {
        if (HttpUtils.HasToken()) _ = Load(0); // the gallery brings its own
    }

    /// <summary>
    /// The rows stay until the panel has faded. An empty column also makes the next opening show
    /// the waiting ring.
    /// </summary>
    public override void OnClosePanel() => WhenFaded(() => contentAreaTransform.DestroyChildren());

    /// <param name="seconds">How long the way to the next reward takes.</param>
    async Task Load(float seconds)
    {
        // The ring is for an empty column only; on a reload after a claim the old rows stay in
        // sight.
        loadingObj.Active = contentAreaTransform.Children.Count == 0;
        var refusal = await Refusal.Of(async () =>
        {
            var levels = await Ask.For<List<KingsJourneyDto>>((done, failed) => DataHandler.Instance.RequestJourneyRewards(done, failed));
            AlertController.ConfigureKingsJourneyAlertIcon(levels);
            // The panel may have been closed during the request. The alert icon is still brought
            // up to date, but no rows are built.
            if (IsOpen) Show(levels, seconds);
        });
        loadingObj.Active = false;
        if (refusal is null) return;
        Notice.Show(refusal, "sign_cross");
        // With rows from an earlier load the panel stays open after a refusal; with none there is
        // nothing to look at.
        if (contentAreaTransform.Children.Count == 0) ClosePopup();
    }

    public void Show(IReadOnlyList<KingsJourneyDto> levels, float seconds)
    {
        contentAreaTransform.DestroyChildren();
        var reached = ProfileManager.Instance.MyProfileInfo?.Level ?? 1;
        var next = -1;
        for (var i = 0; i < levels.Count; i++)
        {
            if (levels[i].ExperienceLevelPoint is not { } level) continue;
            // Taken goes before reached, and the level just reached counts: at level 7, an untaken
            // 7 can be collected and 8 is locked.
            var state = levels[i].IsTaken ? DayState.Collected : level.ExperienceLevel <= reached ? DayState.Collect : DayState.Locked;
            if (next < 0 && state == DayState.Collect) next = i;
            contentAreaTransform.With(KingsJourneyUISegment.Build(level, state, () => ClaimReward(level)));
        }
        // Nothing waits, so the number of taken levels serves as the index of the first one still
        // to come, given that the taken ones stand in front.
        if (next < 0) next = levels.Count(static level => level.IsTaken);
        // Leaves one row in sight above the goal: index 6 scrolls to 5 × 224 = 1120, and index 0
        // stays at the top.
        _scrollRect.ScrollTo(Math.Max(0, next - 1) * Step, seconds);
    }

    /// <summary>All things of a level come with one claim.</summary>
    async Task ClaimReward(ExperienceLevelPointDto level)
    {
        AnalyticManager.ButtonClickEvent.MainTopBarKingsJourneyClaimChestLevel(ProfileManager.Instance.MyProfileInfo?.Level ?? 1);
        try
        {
            var claimed = await Ask.For<ExperienceLevelPointDto>((done, failed) =>
                DataHandler.Instance.RequestClaimJourneyReward(new() { ExpId = level.Id }, done, failed));
            // Waits for the reveal, so the reload does not move the column behind it.
            await ChestReveal.Show(ChestListManager.Instance.GetKingsJourneyChest(), claimed.RewardItems);
        }
        finally
        {
            await Load(0.6f); // after a refusal, too: a lost answer may have brought it already
        }
    }
}
