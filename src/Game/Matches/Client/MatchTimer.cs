using System.Globalization;
using Engine.Interface;
using Engine.Sound;
using GameCore.Tutorial;

namespace GameCore.Multiplayer;

/// <summary>
/// The clock of the match. It counts from the server's time at which the round began, so all players see the same
/// second.
/// </summary>
public sealed class MatchTimer : AutoGlobalEventListenerSingleton<MatchTimer>
{
    sealed class State
    {
        public event Action? Last30Seconds;
        public void Tell() => Last30Seconds?.Invoke();
    }

    public static event Action Last30Seconds
    {
        add => World.Current.Slot<State>().Last30Seconds += value;
        remove => World.Current.Slot<State>().Last30Seconds -= value;
    }

    static readonly Color warning = "#E2405A";

    public Text? timeText;
    public SceneObject? timerGroup;

    float _gameStartTime, heldAt;
    bool isMatchEnded;
    AudioSource? CountdownVoiceSource, CountdownMusicSource;
    Routine? ticking;

    protected override void OnCreated()
    {
        base.OnCreated();
        ClientMatchManager.MatchEnded += Stop;
        TutorialManager.TutorialPause += Hold;
        TutorialManager.TutorialContinue += GoOn;
    }

    protected override void OnStart()
    {
        if (Architecture.IsClient) return;
        if (timerGroup.Exists()) timerGroup.Active = false;
        Destroy();
    }

    protected override void OnDestroyed()
    {
        ClientMatchManager.MatchEnded -= Stop;
        TutorialManager.TutorialPause -= Hold;
        TutorialManager.TutorialContinue -= GoOn;
        base.OnDestroyed();
    }

    void Stop()
    {
        isMatchEnded = true;
        ticking?.Stop();
        CountdownVoiceSource.OrNone()?.Stop();
        CountdownMusicSource.OrNone()?.Stop();
    }

    /// <summary>What a newcomer takes to think doesn't count.</summary>
    void Hold() => heldAt = Network.Current.ServerTime;
    void GoOn() => _gameStartTime += Network.Current.ServerTime - heldAt;

    /// <summary>The last ten seconds have a music of their own, for which that of the battle makes room.</summary>
    void PlayCountdown()
    {
        CountdownVoiceSource = AudioManager.Play(UISounds.Instance?.GetCountdownVoiceSound());
        CountdownMusicSource = AudioManager.Play(UISounds.Instance?.GetCountdownMusicSound());
        if (CountdownMusicSource is not null)
            AudioManager.Instance.FadeOutVolume(MixerGroupVolumeNames.UIMusicVolume, 2);
    }

    public override void OnEvent(GameStartEvent evnt)
    {
        if (evnt.GameStartToken is not { } token) return;
        (_gameStartTime, isMatchEnded) = (token.GameStartTime, false);
        ClientMatchManager.StatusOfRound = token.StatusOfRound; // whoever of the two hears first
        StartTimer();
    }

    /// <summary>A round that follows another takes its clock over: there is never more than one tick a second.</summary>
    public void StartTimer()
    {
        if (timerGroup.Exists()) timerGroup.Active = true;
        ticking?.Stop();
        ticking = StartRoutine(Tick());
    }

    public static int GetTotalTime() => ClientMatchManager.StatusOfRound switch
    {
        RoundStatus.MainRound => GeneralSettings.Instance.MainRoundTime,
        RoundStatus.OverTime => GeneralSettings.Instance.Overtime,
        _ => 0,
    };

    float InRound => Network.Current.ServerTime - _gameStartTime;
    float Remaining => GetTotalTime() - InRound;

    /// <summary>Seconds since the match began, also for who has come back to it. The first round is always played to its end.</summary>
    public float Played => ClientMatchManager.StatusOfRound == RoundStatus.MainRound
        ? Math.Min(InRound, GetTotalTime()) : GeneralSettings.Instance.MainRoundTime + InRound;

    IEnumerator<Wait> Tick()
    {
        for (int? shown = null; !isMatchEnded;)
        {
            var remaining = Remaining;
            var whole = (int)remaining;
            if (whole != shown) Show(remaining, shown ?? whole + 1);
            shown = whole;
            if (remaining <= 0) break;
            yield return Wait.Until(() => World.Time.Scale > 0 && (Remaining < whole || Remaining <= 0));
        }
        if (TutorialManager.IsTutorialActive) EndTutorial();
        else if (timerGroup.Exists() && !isMatchEnded) timerGroup.Active = false;
    }

    /// <summary>A slow frame may leave out a second, but nothing that belongs to it.</summary>
    void Show(float remaining, int before)
    {
        var whole = (int)remaining;
        bool Passes(int second) => before > second && whole <= second;
        if (remaining is >= 1 and <= 11) ClientMatchManager.Instance?.ShowCountdownNumber(whole);
        if (Passes(10) && !isMatchEnded) PlayCountdown();
        if (Passes(65)) ComboFloatingTextController.Instance?.ShowMoreEnergySoon();
        if (Passes(30)) World.Slot<State>().Tell();
        if (timeText is null) return;
        timeText.Value = Format(remaining);
        timeText.TintTo(remaining > 30 ? "#FFC42E" : warning, 0.2f).Then().TintTo(Color.White, 0.2f);
    }

    /// <summary>With minutes from a full minute on.</summary>
    public static string Format(float remaining) => TimeSpan.FromSeconds(Math.Max(0, remaining))
        .ToString(remaining >= 60 ? @"m\:ss" : "ss", CultureInfo.InvariantCulture);

    static void EndTutorial()
    {
        var players = ServerPlayerManager.Instance?.playerInfos;
        if (players?.Find(static player => player.TeamState?.IsBaseAlive == true) is { } winner)
            ServerMatchManager.Instance.EndGameThenStop(winner.Id);
    }
}
