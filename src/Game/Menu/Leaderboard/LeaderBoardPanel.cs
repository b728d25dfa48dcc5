/*
 * Shows the best players on a podium and in a list, with the player's own row fixed below. Opening
 * clears the board and, with a token, starts Load, which fetches the scores and hands them to
 * Show. Show clears once more and starts Fill, which feeds the podium first and then the list, one
 * entry after another. Fill and Crown are routines that write to the same podium, list and crown
 * that clearing empties, so they must be stopped before anything is cleared.
 */
using Engine.Interface;
using GameCore.ProfileSystem;
using PopupSystem;
using VlnLoginService;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The players with the most trophies. One's own row is always in sight, however far below one stands.</summary>
public sealed class LeaderBoardPanel : APopupPanel
{
    public const string Key = "LeaderBoardPopup";

    /// <summary>
    /// Top is where the list begins, measured from the page's upper edge. Bottom is the height of
    /// the strip with the own row, and also the padding under the last entry, so that this can be
    /// scrolled clear of the strip.
    /// </summary>
    const float Top = 962, Bottom = 324;

    /// <summary>The best come one after the other, the rest at once.</summary>
    const int OneByOne = 10;
    const double Pause = 0.3;

    static readonly Gradient sky = new((0, "#3A63E8"), (0.2f, "#7F8CF6"), (0.4f, "#FFB98A"), (0.52f, "#FF8F9E"), (0.74f, "#7A5CDD"));
    static readonly ShapeLook
        rays = new(Color.White.Fade(0.24f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 20 },
        paper = new("#FFFFFF", "#F6F0FF", 0) { Corners = new(56, 56, 0, 0) },
        shade = new(default) { Fill = new((0, "#3D2A9400"), (0.22f, "#3D2A94"), (1, "#2A1A6B")) };

    readonly SceneObject contentAreaTransform = Column(14).Padded(new(24, 28, 24, Bottom)), connectPanel, shopPanel, loadingIndicator, crown;
    readonly PodiumPlace[] podium = [new(0), new(1), new(2)];
    readonly LeadboardPlayer myRow = new(isOwn: true);
    readonly ScrollView list;

    LeaderBoardPanel()
    {
        list = TrackPage.Column(contentAreaTransform, 0);
        list.Self.Require<Mask>().Radius = 50;
        loadingIndicator = Layer("Loading", new WaitingRing()).Hidden();
        crown = Icon("crown", 124).At(478, 136, 124, 124).Self;
        connectPanel = LowestRow("shield", "Leaders.Link", Button(Looks.Pale, () => WaysOn.ToSignIn(this),
            Row(12, Icon("sign_link", 48).Tinted(Palette.Ink), Label("Social.Link", 40)).Pin(new(0.5f))).Named("LinkAccount"));
        shopPanel = LowestRow("cards", "Leaders.Shop", Button("Menu.Shop", Looks.Pale, () => WaysOn.ToShop(this)).Named("ToShop"));
        Layer(Key, this,
            Layer("Sky", new Shape(new(default) { Fill = sky })),
            MainPanel.Upright(
                Layer("Rays", new TurningRays(rays)).At(-960, -1040, 3000, 3000),
                Glow("#FFF3B0").At(140, 60, 800, 800),
                Label("Leaders.Title", 72, Letters.Outlined).Pin(new(0, 1), 40, -44),
                podium[1], podium[2], podium[0], crown,
                Plate(paper, list).Stretch(new Margins(24, Top, 24, 0)),
                loadingIndicator.At(470, 1180, 140, 140),
                Layer("Lowest",
                    new Shape(shade).Stretch(new Margins(-600, 0)),
                    myRow.At(24, 24, 1032, 136), connectPanel, shopPanel).Pin(new(0.5f, 0), 0, 0, 1080, Bottom),
                CloseButton(ClosePopup).At(952, 24, 104, 104)));
    }

    public static SceneObject Build() => new LeaderBoardPanel().Self;

    static SceneObject LowestRow(string icon, string words, ModifiedButton button)
    {
        var text = Label(words, 32, Letters.Light).At(136, 0, 460, 112);
        (text.Align, text.Wraps) = (TextAlign.Left, true);
        return Layer(words, Icon(icon, 92).At(24, 10, 92, 92), text, button.Pin(new(1, 0.5f), 0, 0, 252, 104)).At(24, 184, 1032, 112);
    }

    public override void OnOpenPanel()
    {
        CheckPanelActivity();
        ClearLeaderBoardSegment();
        if (HttpUtils.HasToken()) _ = Load(); // the gallery brings its own
    }

    /// <summary>Nobody comes any more; it fades with those who are there.</summary>
    public override void OnClosePanel()
    {
        // Stops Fill at once, while the clearing waits for the end of the fade; otherwise the
        // board would be seen to empty itself.
        StopAllRoutines();
        WhenFaded(ClearLeaderBoardSegment);
    }

    /// <summary>
    /// Both rows lie at the same spot, so just one may be active: linking while the account can be
    /// linked, the shop otherwise.
    /// </summary>
    void CheckPanelActivity() => (shopPanel.Active, connectPanel.Active) = (!LoginManager.CanLink, LoginManager.CanLink);

    void ClearLeaderBoardSegment()
    {
        // Comes first, or a Fill still waiting in its pause would add old entries to the emptied
        // board.
        StopAllRoutines();
        contentAreaTransform.DestroyChildren();
        foreach (var place in podium) place.Clear();
        crown.Active = false;
        list.VerticalPosition = 1;
        // The own row stays, with its place unknown until an answer brings the rank.
        ShowOwn(null);
    }

    async Task Load()
    {
        loadingIndicator.Active = true;
        var refusal = await Refusal.Of(async () =>
        {
            var players = await Ask.For<List<GetBestTrophScoreDto>>((done, failed) => LeaderBoardService.Instance!.GetBestTrophyScore(done, failed));
            // The panel may have been closed while the answer was on its way; filling it then
            // would undo the clearing.
            if (IsOpen) Show(players);
        });
        loadingIndicator.Active = false;
        if (refusal is null) return;
        Notice.Show(refusal, "sign_cross");
        ClosePopup();
    }

    /// <param name="players">The player himself, and then the best, perhaps with him among them.</param>
    public void Show(IReadOnlyList<GetBestTrophScoreDto> players)
    {
        ClearLeaderBoardSegment();
        // An empty answer leaves the board cleared and the podium grey.
        if (players.Count == 0) return;
        ShowOwn(players[0].CurrentUserRank);
        // Entry 0 is the player himself: it gives his rank and the id by which his row in the list
        // is coloured, and is left out of the best.
        StartRoutine(Fill([.. players.Skip(1)], players[0].UserId));
    }

    void ShowOwn(int? rank)
    {
        // Only the rank comes from the answer; name and trophies are those of the local profile.
        // Without a profile the row keeps what it shows.
        if (ProfileManager.Instance.MyProfileInfo is { } me) myRow.Show(rank, me.UserID, me.Name, me.CurrentTrophies);
    }

    /// <summary>The podium from the lowest column to the winner's; then the others.</summary>
    IEnumerator<Wait> Fill(GetBestTrophScoreDto[] best, long me)
    {
        for (var i = 0; i < best.Length; i++)
        {
            // Pauses come before indices 1 to 9. With 12 entries that makes 9 × 0.3 = 2.7 seconds,
            // and the last two follow the tenth at once.
            if (i is > 0 and < OneByOne) yield return Wait.RealSeconds(Pause);
            // With fewer than three entries only that many columns are used, and the others stay
            // grey.
            var onPodium = Math.Min(podium.Length, best.Length);
            if (i >= onPodium) SpawnLeaderBoardSegment(i + 1, best[i], me);
            else
            {
                // Counts down to the winner: three entries fill places 2, 1, 0, two fill 1, 0.
                // Past the podium, index and rank run upwards together, so index 3 is rank 4.
                var place = onPodium - 1 - i;
                podium[place].Show(best[place]);
                // Runs beside Fill, so the crown doesn't hold up the list.
                if (place == 0) StartRoutine(Crown());
            }
        }
    }

    IEnumerator<Wait> Crown()
    {
        yield return Wait.RealSeconds(Pause);
        crown.Active = true;
        crown.LocalScale = new(2);
        crown.ScaleTo(1, 0.35f, Ease.OutBounce).RealTime();
    }

    void SpawnLeaderBoardSegment(int rank, GetBestTrophScoreDto player, long me)
    {
        var row = new LeadboardPlayer(player.UserId == me);
        row.Show(rank, player.UserId, player.Name ?? "", player.TrophyScore);
        contentAreaTransform.With(row);
        // Rows up to rank 10 arrive singly and fade in; later ones come together and are simply
        // there.
        if (rank > OneByOne) return;
        row.Self.Require<CanvasGroup>().Alpha = 0;
        row.Self.FadeGroupTo(1, 0.2f).RealTime();
    }

    public static async void ShowSample()
    {
        if (await PopupManager.Show<LeaderBoardPanel>(Key) is not { } popup) return;
        string[] names = ["Elif", "Hugo", "Zoe", "Selin", "Tariq", "Priya", "Felix", "Nora", "Otto", "Deniz", "Naomi", "Bruno"];
        // Twelve names show each way of arriving: three on the podium, seven rows one by one and
        // two at once. Ids run from 20 to 75, scores from 1284 down to 921.
        popup.Show([
            new() { CurrentUserRank = 27 },
            .. names.Select(static (name, i) => new GetBestTrophScoreDto { UserId = 20 + i * 5, Name = name, TrophyScore = 1284 - i * 33 })]);
    }
}
