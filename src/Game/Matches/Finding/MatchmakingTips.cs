using Engine.Interface;

namespace GameCore.UI;

/// <summary>Something to learn while one waits. A tap brings the next tip; none comes again soon.</summary>
public sealed class MatchmakingTips : Scenelet
{
    const double SecondsToRead = 6;

    readonly List<string> unseen = [];
    readonly Text tipText = Widgets.Label("", 30, Letters.Light).Stretch();

    public MatchmakingTips()
    {
        (tipText.Wraps, tipText.MinFontSize) = (true, 24);
        var next = new Button();
        next.Clicked.Bind(ShowNext);
        Elements.Layer("Tip", this, next, new TouchArea(), tipText);
    }

    protected override void OnStart() => StartRoutine(Go());

    /// <summary>Who has no room for a chest should know it before the battle, not after it.</summary>
    IEnumerator<Wait> Go()
    {
        if (MatchRewards.HasNoSlot(ProfileSystem.ProfileManager.Instance.UserGameStateDto))
        {
            tipText.Key = "Finding.SlotsFull";
            yield return Wait.RealSeconds(SecondsToRead);
        }
        while (true)
        {
            ShowNext();
            yield return Wait.RealSeconds(SecondsToRead);
        }
    }

    void ShowNext()
    {
        if (unseen.Count == 0) unseen.AddRange(LoadingScene.Hints.Where(hint => hint != tipText.Key));
        tipText.Key = World.ShowRandom.Pick(unseen);
        unseen.Remove(tipText.Key);
    }
}
