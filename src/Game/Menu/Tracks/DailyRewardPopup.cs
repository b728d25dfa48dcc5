using ChestSystem;
using DataManagement;
using Engine.Interface;
using GameCore.ProfileSystem;
using PopupSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Seven days of rewards: those one has, today's, and what is still to come. Days without a visit cost nothing.</summary>
public sealed class DailyRewardPopup : APopupPanel
{
    public const string Key = "DailyReward";

    const double Apart = 0.2;

    static readonly Vector2 size = new(984, 1432);
    static readonly Gradient dawn = new((0, "#FF8F70"), (0.55f, "#F2679A"), (1, "#B45FD6"));

    readonly Text state = Label("", 32, Letters.Light);
    readonly Image clock = Icon("sign_clock", 44);
    readonly SceneObject contentAreaTransform = Layer("Days"), loadingObj = Layer("Loading", new WaitingRing()).Hidden();
    readonly List<DailyRewardUISegment> _segments = [];
    double availableAt;
    int today = 1, count = 7;

    DailyRewardPopup()
    {
        var gift = Icon("gift", 300).At(600, -64, 300, 300);
        gift.Self.LocalAngles = new(0, 0, -7);
        var paper = HeadedPaper(size, 300, new(Head(dawn)), new(750, 110), ClosePopup,
            Title("Daily.Title", Letters.Outlined).Pin(new(0, 1), 40, -44),
            Plate(new(Palette.Well.Fade(0.6f), 26), new LineLayout { Margins = new(24, 14), Spacing = 14 }, clock, state).Fitted().Pin(new(0, 1), 40, -160),
            gift, contentAreaTransform, loadingObj.At(422, 760, 140, 140));
        paper.LocalScale = new(Portraits.PageScale);
        Layer(nameof(DailyRewardPopup), this, paper);
        state.Follows(() => ((long)Math.Ceiling(Left.TotalSeconds), today, count), Say);
    }

    /// <summary>The popup, once somebody has opened it.</summary>
    public static DailyRewardPopup? Instance => PopupManager.Instance?.GetPanelInstance(Key) as DailyRewardPopup;

    public static SceneObject Build() => new DailyRewardPopup().Self;

    TimeSpan Left => TimeSpan.FromSeconds(Math.Max(0, availableAt - World.Time.RealNow));

    public override void OnOpenPanel()
    {
        if (HttpUtils.HasToken()) _ = Load(); // the gallery brings its own
    }

    public override void OnClosePanel() => WhenFaded(Clear);

    void Clear()
    {
        StopAllRoutines();
        contentAreaTransform.DestroyChildren();
        _segments.Clear();
    }

    /// <summary>Asks which day it is, and shows it.</summary>
    public async Task Load()
    {
        loadingObj.Active = true;
        var refusal = await Refusal.Of(async () =>
        {
            var status = await Ask.For<DailyRewardUserDto>((done, failed) => DataHandler.Instance.RequestGetRewardStreakStatus(done, failed));
            var days = await Ask.For<List<DailyRewardDto>>((done, failed) => DataHandler.Instance.RequestGetAllDailyRewards(done, failed));
            AlertController.ConfigureDailyRewardAlert(status, days);
            if (IsOpen) Show(status, days);
        });
        loadingObj.Active = false;
        if (refusal is null) return;
        Notice.Show(refusal, "sign_cross");
        ClosePopup();
    }

    public void Show(DailyRewardUserDto status, IReadOnlyList<DailyRewardDto> days)
    {
        Clear();
        (today, count) = ((int)status.DailyRewardId, days.Count);
        // What the player's clock says matters for the countdown only.
        availableAt = status.IsClaimed && today <= count ? World.Time.RealNow + (status.AvailableAt - World.Time.UtcNow).TotalSeconds : 0;
        for (var i = 0; i < days.Count; i++)
        {
            var dayState = i + 1 < today ? DayState.Collected : i + 1 == today && !status.IsClaimed ? DayState.Collect : DayState.Locked;
            _segments.Add(new(i + 1, [.. days[i].Items.Select(Gifts.Of)], dayState, isLast: i == days.Count - 1, Collect));
            contentAreaTransform.With(i == days.Count - 1
                ? _segments[i].At(32, 1080, 920, 300)
                : _segments[i].At(32 + i % 3 * 312, 336 + i / 3 * 368, 296, 344));
        }
        StartRoutine(Appear());
    }

    string Say((long Left, int Today, int Count) now)
    {
        clock.Self.Active = now.Left > 0;
        return now.Left > 0 ? Words("Daily.Next", ("TIME", Clocks.InWords(TimeSpan.FromSeconds(now.Left))))
            : Words("Daily.Day", ("DAY", Math.Min(now.Today, now.Count)), ("ALL", now.Count));
    }

    static string Words(string key, params ReadOnlySpan<(string Name, object Value)> variables)
    {
        var text = new LocalizedText(key);
        foreach (var (name, value) in variables) text[name] = value;
        return text.Value;
    }

    /// <summary>Each day lands on the paper, and shakes those before it.</summary>
    IEnumerator<Wait> Appear()
    {
        foreach (var segment in _segments) segment.Self.LocalScale = new(0.001f);
        for (var i = 0; i < _segments.Count; i++)
        {
            _segments[i].Land();
            for (var before = 0; before < i; before++) _segments[before].Self.ShakePlace(new(5, 5), 0.2f, 40).RealTime();
            yield return Wait.RealSeconds(Apart);
        }
    }

    /// <summary>The backend knows which day it is.</summary>
    async Task Collect()
    {
        try
        {
            var claim = await Ask.For<ClaimRewardDto>((done, failed) => DataHandler.Instance.RequestDailyRewards(done, failed));
            PlayerMemory.DaysTaken = (int)claim.DailyRewardId;
            await ChestReveal.Show(ChestListManager.Instance.GetDailyRewardChest(), claim.ObtainableItems);
        }
        finally
        {
            await Load(); // after a refusal, too: a lost answer may have brought it already
        }
    }
}
