using Engine.Interface;

namespace GameCore.Multiplayer;

/// <summary>What the match shows over the field.</summary>
public sealed partial class ClientMatchManager
{
    public required Canvas gameCanvas;
    public required Image playerFace, enemyFace;
    public required Text playerNameText, enemyNameText, playerTrophyText, enemyTrophyCountText;
    public required Text player1ScoreText, player2ScoreText, currentEnergyText;
    public required Text clientWarningText, roundStatusMessageText, countdownNumberText;

    /// <summary>What the round is about, below its name; and its name below the clock for as long as it lasts.</summary>
    public required Text roundRuleText, overtimeText;

    /// <summary>A sign at the opponent's name, as long as he is away.</summary>
    public required SceneObject leftMatch;

    /// <summary>What slides out of the picture when the match is over.</summary>
    public required SceneObject upperDisplay, lowerDisplay;

    const float SecondsToReadARule = 2.2f, SecondsToFall = 1.25f, PrizeSize = 140;

    void ShowPlayers()
    {
        if (ClientPlayerManager.MyPlayerInfo is not { } me) return;
        if (ClientPlayerManager.EnemyPlayerInfo is not { } enemy) return;
        var faces = BackgroundDatabase.Instance;
        Portraits.ShowHead(playerFace, faces.AvatarOf(me));
        Portraits.ShowHead(enemyFace, faces.AvatarOf(enemy));
        (playerNameText.Value, enemyNameText.Value) = (PlainName(me), PlainName(enemy));
        (playerTrophyText.Value, enemyTrophyCountText.Value) = (Texts.Number(me.CurrentTrophies), Texts.Number(enemy.CurrentTrophies));
    }

    /// <summary>
    /// Players choose their names: whatever it is, it must not push anything else away. Those of a lesson are words.
    /// </summary>
    public static string PlainName(PlayerInfo player)
    {
        var name = Architecture.IsSingleplayer ? Texts.Current[player.Name] : player.Name.ReplaceLineEndings(" ");
        return name.Length > 14 ? $"{name[..13]}…" : name;
    }

    void ShowScores(int own, int enemy)
    {
        Score = (own, enemy);
        (player1ScoreText.Value, player2ScoreText.Value) = ($"{own}", $"{enemy}");
    }

    /// <summary>A tower or base has fallen there: whoever has brought it down gets its sign, once it lies in ruins.</summary>
    public static void ShowObjectiveIcon(Vector3 worldPosition, bool isMe, bool endGame)
    {
        if (Instance is { } match) match.Delay(SecondsToFall, () => match.Fly(worldPosition + new Vector3(0, 1.5f, 0), isMe));
    }

    /// <summary>Captured ground gives no crowns: the signs there are towers.</summary>
    void ShowFallenTowers(ConstructionBaseBuiltStatus? before)
    {
        foreach (var (ground, owner) in before?.CurrentConstructionBaseCaptureStatus ?? [])
        {
            if (owner == 0 || ConstructionBaseBuiltStatuses!.CurrentConstructionBaseCaptureStatus.GetValueOrDefault(ground) == owner) continue;
            var isMine = owner == ClientPlayerManager.MyPlayerInfo?.Id;
            ComboFloatingTextController.Instance?.ShowDamageText(1, !isMine);
            if (SceneLayoutManager.Instance.CaptureAreaTowerSpots.ElementAtOrDefault(ground) is { } spot)
                ShowObjectiveIcon(spot.Position, isMine, endGame: false);
        }
    }

    /// <summary>The crown is on its way from the ruin; the score waits for it, but not for ever.</summary>
    void ShowCrown(bool isMine, int count)
    {
        ComboFloatingTextController.Instance?.ShowDamageText(count, isMine);
        Delay(SecondsToFall + 2, () => ShowScores(Score.Own, Score.Enemy));
    }

    void Fly(Vector3 ruin, bool wasMine)
    {
        if (!GamePlaying) return; // its crowns are counted at the end
        var (from, score) = (BattleOverlay.PlaceOf(ruin), wasMine ? player2ScoreText : player1ScoreText);
        var sign = Widgets.Icon(GameModeManager.CurrentGameMode == GameMode.Clash ? "crown" : "tower", PrizeSize)
            .Pin(default, from.X - PrizeSize / 2, from.Y - PrizeSize / 2, PrizeSize, PrizeSize);
        World.Spawn(sign.Self, gameCanvas.Self);
        sign.Self.LocalScale = default;
        sign.Self.ScaleTo(1, 0.25f, Ease.OutBack).RealTime().Then(0.45f).ScaleTo(0.6f, 0.5f, Ease.InCubic)
            .Then(() =>
            {
                sign.Self.Destroy();
                ShowScores(Score.Own, Score.Enemy);
                score.Self.PunchScale(0.6f, 0.4f, vibrato: 3);
            });
        sign.Self.MoveTo(score.Self.Position, 0.5f, Ease.InCubic).Delay(0.7f).RealTime();
    }

    IEnumerator<Wait> FollowEnergy()
    {
        yield return Wait.Until(() => ClientEnergyController.BothClientEnergyControllersInitialized);
        if (ClientEnergyController.MyClientEnergyController is not { } energy) yield break;
        energy.OnEnergyChanged -= UpdateEnergyDisplay;
        energy.OnEnergyChanged += UpdateEnergyDisplay;
    }

    void UpdateEnergyDisplay()
    {
        currentEnergyText.Self.CompleteTweens();
        currentEnergyText.Self.PunchScale(0.1f, 0.15f);
    }

    /// <summary>The round begins a second after both players are ready.</summary>
    IEnumerator<Wait> CountDown()
    {
        for (var number = 3; number > 0; number--)
        {
            ShowCountdownNumber(number);
            AudioManager.Play(UISounds.Instance?.GetPunchSound());
            yield return Wait.RealSeconds(0.32);
        }
    }

    Routine? countDown;

    void ShowBeginning()
    {
        countDown?.Stop();
        countdownNumberText.Self.Active = false;
        ShowRoundStatusMessage("Battle.Go");
        AudioManager.Play(UISounds.Instance?.GetBattleBeginSound());
    }

    /// <summary>Only the field remains, and a last word for the opponent.</summary>
    void PutDisplayAway()
    {
        lowerDisplay.SlideTo(Axis.Y, lowerDisplay.Box().AnchoredPosition.Y - 620, 0.45f, Ease.InBack).RealTime()
            .Then(() => lowerDisplay.Active = false);
        upperDisplay.SlideTo(Axis.Y, upperDisplay.Box().AnchoredPosition.Y + 260, 0.45f, Ease.InBack).RealTime()
            .Then(() => upperDisplay.Active = false);
    }

    void ShowRound(RoundStatus status)
    {
        if (status is not (RoundStatus.OverTime or RoundStatus.TieBreaker)) return;
        var name = status == RoundStatus.OverTime ? "Battle.Overtime" : "Battle.TieBreaker";
        ShowRoundStatusMessage(name, seconds: SecondsToReadARule);
        var rule = roundRuleText;
        rule.Key = status == RoundStatus.TieBreaker ? "Battle.TieBreakerRule"
            : GameModeManager.CurrentGameMode == GameMode.Clash ? "Battle.OvertimeRule" : "Battle.OvertimeRuleCapture";
        rule.Self.KillTweens();
        (rule.Self.Active, rule.Self.LocalScale) = (true, default);
        rule.Self.ScaleTo(1, 0.3f, Ease.OutBack).Delay(0.25f).RealTime().Then(SecondsToReadARule).ScaleTo(0, 0.2f, Ease.InCubic)
            .Then(() => rule.Self.Active = false);
        MarkRound(status);
    }

    /// <summary>The round goes on after its name has been read.</summary>
    void MarkRound(RoundStatus status)
    {
        overtimeText.Self.Parent!.Active = status != RoundStatus.MainRound;
        overtimeText.Key = status == RoundStatus.TieBreaker ? "Battle.TieBreaker" : "Battle.Overtime";
    }

    public void ShowRoundStatusMessage(string text, float size = 120, float seconds = 1.1f)
    {
        var message = roundStatusMessageText;
        (message.Key, message.FontSize, message.Color) = (text, size, Color.White);
        message.Self.KillTweens();
        message.Self.Active = true;
        message.Self.LocalScale = new(0.4f);
        message.Self.ScaleTo(1, 0.28f, Ease.OutBack).RealTime().Then(seconds).ScaleTo(1.15f, 0.2f, Ease.InCubic)
            .Then(() => message.Self.Active = false);
    }

    public void ShowCountdownNumber(int number)
    {
        var digit = countdownNumberText;
        digit.Value = $"{number}";
        digit.Self.KillTweens();
        digit.Self.Active = true;
        digit.Self.LocalScale = Vector3.One;
        digit.Self.PunchScale(0.4f, 0.5f).RealTime().Then(0.3f).Then(() => digit.Self.Active = false);
    }

    public void ShowWarningMessage(string entryName)
    {
        ShowNote(entryName);
        Haptics.Current.Play(Haptic.Warning);
    }

    void ShowNote(string entryName)
    {
        var warning = clientWarningText;
        warning.Key = $"Battle.{entryName}";
        warning.Self.KillTweens();
        warning.Self.Active = true;
        var home = new Vector2(0, 470);
        (warning.Box.AnchoredPosition, warning.Color) = (home, Color.White);
        warning.Self.ShakePlace(new(10, 0), 0.25f).RealTime();
        warning.FadeTo(0, 1, Ease.InSine).RealTime();
        warning.Self.SlideTo(Axis.Y, home.Y + 75, 1, Ease.InSine).RealTime().Then(() => warning.Self.Active = false);
    }
}
