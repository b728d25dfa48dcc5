using Engine.Interface;

namespace GameCore.UI;

/// <summary>Lets the result arrive with weight: prizes, rewards, the word, and in any case a way out.</summary>
public sealed class EndGameRewardAnim : Scenelet
{
    const float panelMovementDuration = 0.75f, shortDuration = 0.25f, buttonFadeOutDuration = 0.5f;
    const double LongestShow = 8;

    public required MatchSummary Match { get; init; }

    /// <summary>What trembles when something lands.</summary>
    public required SceneObject Page { get; init; }
    public required IReadOnlyList<Pod> PlayerCrowns { get; init; }
    public required IReadOnlyList<Pod> EnemyCrowns { get; init; }

    /// <summary>The player's own again, beside his name.</summary>
    public required IReadOnlyList<Pod> SmallCrowns { get; init; }
    public required SceneObject EndPanel { get; init; }
    public required Text Verdict { get; init; }
    public required Button GotoMenuButton { get; init; }

    /// <summary>Numbers that count up to an amount when the rewards have arrived.</summary>
    public required IReadOnlyList<(Text Text, int From, int To, bool IsChange)> Counters { get; init; }

    protected override void OnStart()
    {
        Self.FadeGroupTo(1, shortDuration).RealTime();
        var show = StartRoutine(Show());
        StartRoutine(StartButtonFadeOutSequence(show));
    }

    IEnumerator<Wait> Show()
    {
        var home = EndPanel.Box().AnchoredPosition;
        (EndPanel.Active, EndPanel.Box().AnchoredPosition) = (true, home - new Vector2(0, 1400));
        yield return Wait.RealSeconds(shortDuration);
        var enemy = StartRoutine(AnimateSinglePlayersCrowns(EnemyCrowns, Match.Enemy.Crowns, isPlayer: false));
        yield return StartRoutine(Match.Ground is { } ground
            ? AnimateGround(ground) : AnimateSinglePlayersCrowns(PlayerCrowns, Match.Me.Crowns, isPlayer: true));
        if (Match.HasWon != false) yield return enemy; // a loser need not count the crowns of the other
        Play(UISounds.Instance?.GetPunchSound(), 0.8f);
        yield return EndPanel.SlideTo(home, panelMovementDuration, Ease.InBack).RealTime();
        Shake(12);
        Say();
        foreach (var (text, from, to, isChange) in Counters)
            text.Self.Run(from, to, 0.6f, value => text.Value = isChange
                ? ScoreChangeStringFormat((int)MathF.Round(value)) : Texts.Number((int)MathF.Round(value)), Ease.OutCubic).RealTime();
    }

    /// <summary>The word falls onto the page, white with heat, and cools down to gold.</summary>
    void Say()
    {
        BattleSounds.PlayEnd(Match.HasWon);
        var word = Verdict.Self;
        word.Active = true;
        if (Match.HasWon == false)
        {
            word.LocalScale = new(0.85f);
            word.ScaleTo(1, 0.5f, Ease.OutCubic).RealTime();
            return;
        }
        word.LocalScale = new(1.4f);
        word.ScaleTo(1, 0.3f, Ease.InCirc).RealTime().Then(() => Shake(18));
    }

    /// <summary>Each crown swells, and drops into its place.</summary>
    IEnumerator<Wait> AnimateSinglePlayersCrowns(IReadOnlyList<Pod> crowns, int count, bool isPlayer)
    {
        var (gap, appear) = CrownAnimationTimes(crowns.Count);
        for (var i = 0; i < Math.Min(count, crowns.Count); i++)
        {
            var crown = crowns[i].PodTransform;
            crowns[i].EnablePodImage(withLight: isPlayer);
            (crown.LocalScale, crown.Box().AnchoredPosition) = (new(0.3f), new(0, isPlayer ? 90 : 20));
            yield return crown.ScaleTo(isPlayer ? 1.7f : 1.4f, appear, Ease.OutCubic).RealTime();
            crown.ScaleTo(1, 0.2f, Ease.InCubic).RealTime();
            yield return crown.SlideTo(default, 0.2f, Ease.InCubic).RealTime();
            crowns[i].PlayPodParticleSystem();
            if (isPlayer)
            {
                BattleSounds.PlayCrownHit(i);
                SmallCrowns[i].EnablePodImage(withLight: false);
                SmallCrowns[i].PlayPodParticleSystem();
            }
            else Play(UISounds.Instance?.GetCrownHitSound(), 1);
            crown.PunchScale(new Vector3(0.12f, -0.2f, 0), 0.3f, 8).RealTime();
            if (isPlayer) Shake(10 + 5 * i);
            yield return Wait.RealSeconds(gap);
        }
    }

    /// <summary>Seconds between two crowns, and those in which one comes up.</summary>
    public static (float Gap, float Appear) CrownAnimationTimes(int crowns)
    {
        var gap = panelMovementDuration / crowns * 0.5f;
        return (gap, panelMovementDuration / crowns - gap);
    }

    /// <summary>The towers that stood at the end: the player's from the left, the enemy's from the right.</summary>
    IEnumerator<Wait> AnimateGround(IReadOnlyList<bool?> ground)
    {
        var (own, enemy) = (ground.Count(static owner => owner == true), ground.Count(static owner => owner == false));
        for (var i = 0; i < own + enemy; i++)
        {
            var pod = PlayerCrowns[i < own ? i : PlayerCrowns.Count - 1 - (i - own)];
            pod.Paint(isOwn: i < own);
            yield return StartRoutine(EndGamePlayerStatus.AnimatePods(pod, Page, isCaptureArea: true));
            BattleSounds.PlayCrownHit(Math.Min(i, 2));
        }
    }

    void Shake(float strength) => Page.ShakePlace(new(strength, strength), 0.25f, 40).RealTime();

    static void Play(Engine.Sound.AudioClip? clip, float volume) =>
        AudioManager.Instance?.PlayAudio(clip, AudioManager.PlayMode.Single, volume, 1, AudioManager.AudioMixerType.UISfx);

    /// <summary>Whatever happens to the show, the player gets out; with a tap, at once.</summary>
    IEnumerator<Wait> StartButtonFadeOutSequence(Routine show)
    {
        var latest = World.Time.RealNow + LongestShow;
        yield return Wait.Until(() => !show.IsRunning || World.Time.RealNow > latest || Input.Current.IsTapped);
        if (!show.IsRunning) yield return Wait.RealSeconds(buttonFadeOutDuration);
        var button = GotoMenuButton.Self;
        (button.Active, button.LocalScale) = (true, new(0.6f));
        button.ScaleTo(1.08f, 0.2f, Ease.OutCubic).RealTime().Then().ScaleTo(1, 0.12f);
    }

    public static string ScoreChangeStringFormat(int scoreChange) => scoreChange > 0 ? $"+{scoreChange}" : $"{scoreChange}";
}
