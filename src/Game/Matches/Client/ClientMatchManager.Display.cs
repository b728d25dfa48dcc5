using Engine.Interface;
using Game.Look;
using GameCore.UI;

namespace GameCore.Multiplayer;

/// <summary>What the match shows over the field.</summary>
public sealed partial class ClientMatchManager
{
    public required Canvas gameCanvas;
    public required Text playerNameText, enemyNameText, playerTrophyText, enemyTrophyCountText;
    public required Text player1ScoreText, player2ScoreText, currentEnergyText;
    public required Text clientWarningText, roundStatusMessageText, countdownNumberText;
    public required SceneObject energyMultiplierArea;
    public required Text energyMultiplierText;

    void ShowPlayers()
    {
        if (ClientPlayerManager.MyPlayerInfo is not { } me) return;
        if (ClientPlayerManager.EnemyPlayerInfo is not { } enemy) return;
        (playerNameText.Value, enemyNameText.Value) = (PlainName(me), PlainName(enemy));
        (playerTrophyText.Value, enemyTrophyCountText.Value) = ($"{me.CurrentTrophies}", $"{enemy.CurrentTrophies}");
    }

    /// <summary>Players choose their names: whatever it is, it must not push anything else away.</summary>
    public static string PlainName(PlayerInfo player)
    {
        var name = player.Name.ReplaceLineEndings(" ");
        return name.Length > 14 ? $"{name[..13]}…" : name;
    }

    void ShowScores(int own, int enemy) => (player1ScoreText.Value, player2ScoreText.Value) = ($"{own}", $"{enemy}");

    Vector2? fallenAt;

    /// <summary>A tower or base has fallen there; its crown will rise from the place.</summary>
    public static void ShowObjectiveIcon(Vector3 worldPosition, bool isMe, bool endGame)
    {
        if (Instance is { } match) match.fallenAt = BattleOverlay.PlaceOf(worldPosition + new Vector3(0, 2, 0));
    }

    /// <summary>A crown flies from where the building stood to the side that has earned it.</summary>
    void ShowCrown(bool isMine, int count)
    {
        var score = isMine ? player1ScoreText : player2ScoreText;
        ShowRoundStatusMessage(isMine ? "Battle.CrownWon" : "Battle.CrownLost", 84);
        var from = fallenAt ?? gameCanvas.Box.Size / 2;
        fallenAt = null;
        var crown = Widgets.Icon("crown", 240).Pin(default, from.X - 120, from.Y - 120, 240, 240);
        World.Spawn(crown.Self, gameCanvas.Self);
        crown.Self.LocalScale = default;
        var goal = score.Self.Position;
        crown.Self.ScaleTo(1, 0.35f, Ease.OutBack).RealTime().Then(0.5f).ScaleTo(0.35f, 0.5f, Ease.InCubic)
            .Then(() =>
            {
                crown.Self.Destroy();
                score.Value = $"{count}";
                score.Self.PunchScale(0.6f, 0.4f, vibrato: 3);
            });
        crown.Self.MoveTo(goal, 0.5f, Ease.InCubic).Delay(0.85f).RealTime();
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

    void ShowEnergyMultiplier(float multiplier)
    {
        energyMultiplierArea.Active = multiplier > 1;
        energyMultiplierText.Value = $"×{multiplier:0.#}";
        energyMultiplierArea.PunchScale(0.4f, 0.5f, vibrato: 4);
        if (multiplier > 1) ShowRoundStatusMessage("Battle.FastEnergy", 72);
    }

    void ShowRound(RoundStatus status)
    {
        if (status == RoundStatus.OverTime) ShowRoundStatusMessage("Battle.Overtime");
        if (status == RoundStatus.TieBreaker) ShowRoundStatusMessage("Battle.TieBreaker");
    }

    public void ShowRoundStatusMessage(string text, float size = 120)
    {
        var message = roundStatusMessageText;
        (message.Key, message.FontSize, message.Color) = (text, size, Color.White);
        message.Self.KillTweens();
        message.Self.Active = true;
        message.Self.LocalScale = new(0.4f);
        message.Self.ScaleTo(1, 0.28f, Ease.OutBack).RealTime().Then(1.1f).ScaleTo(1.15f, 0.2f, Ease.InCubic)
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
        var warning = clientWarningText;
        warning.Key = $"Battle.{entryName}";
        warning.Self.KillTweens();
        warning.Self.Active = true;
        var home = new Vector2(0, 470);
        (warning.Box.AnchoredPosition, warning.Color) = (home, Color.White);
        warning.Self.ShakePlace(new(10, 0), 0.25f).RealTime();
        warning.FadeTo(0, 1, Ease.InSine).RealTime();
        warning.Self.SlideTo(Axis.Y, home.Y + 75, 1, Ease.InSine).RealTime().Then(() => warning.Self.Active = false);
        Haptics.Current.Play(Haptic.Warning);
    }

    const double SecondsToSeeTheEnd = 2.2;

    /// <summary>The player sees the last building fall before the result comes.</summary>
    IEnumerator<Wait> ShowEnd(int winner)
    {
        var me = ClientPlayerManager.MyPlayerInfo?.Id;
        ShowRoundStatusMessage("Battle.Over");
        yield return Wait.RealSeconds(SecondsToSeeTheEnd);
        gameCanvas.Enabled = false;
        World.Spawn(ResultScreen.Build(MatchSummary.Of(this, winner == -1 ? null : winner == me), PracticeMatch.Leave));
    }
}
