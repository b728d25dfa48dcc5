using Engine.Behaviour;
using GameCore.Tutorial;

namespace GameCore.Bots;

public sealed class BotGameStatusCalculator : BotCalculator
{
    public readonly Output<bool> isGamePlaying = new();

    protected override bool IsDirty() => true;
    protected override void Calculate() => isGamePlaying.Set(ServerMatchManager.Instance.GamePlaying);
}

/// <summary>How good the bot is to be at first: as the player's record says.</summary>
public sealed class BotSkillModifierCalculator : BotCalculator
{
    const float Neutral = 0.5f;

    public readonly Output<float> SkillModifier = new();

    protected override void Calculate() => SkillModifier.Set(Bot.FixedSkill
        ?? (TutorialManager.IsTutorialActive ? TutorialManager.CurrentTutorialBotSkill
            : ServerPlayerManager.Instance?.BotOpponentPlayer?.SkillModifierRange ?? Neutral));
}

/// <summary>Looks now and then whose units fill the field, and keeps the averages of the match.</summary>
public sealed class BotFieldUsagePercentCalculator : BotCalculator
{
    public Input<LaneStatus> botLaneStatus = new(), playerLaneStatus = new();
    public float timeOutSeconds = 1;
    public readonly Output<float> botFieldUsagePercentAvg = new(), playerFieldUsagePercentAvg = new();

    double looksAt;
    int samples;
    float bot, player;

    protected override bool IsDirty() => World.Current.Time.RealNow >= looksAt;

    protected override void Calculate()
    {
        if (!IsDirty() || !botLaneStatus.TryRead(out var near) || !playerLaneStatus.TryRead(out var far)) return;
        looksAt = World.Current.Time.RealNow + timeOutSeconds;
        var all = Math.Max(1, near.UnitsInLane.Count + far.UnitsInLane.Count);
        samples++;
        bot += 100f * near.UnitsInLane.Count / all;
        player += 100f * far.UnitsInLane.Count / all;
        botFieldUsagePercentAvg.Set(bot / samples);
        playerFieldUsagePercentAvg.Set(player / samples);
    }
}

/// <summary>How a team stands, in percent.</summary>
public sealed class TeamMatchStatus
{
    public int TeamID;
    public float OwnFieldUsagePercent, ObjectivesHealthPercent;
    public bool IsBotTeam;

    public override string ToString() => $"ID:{TeamID} FieldUsg: {OwnFieldUsagePercent}% Hp: {ObjectivesHealthPercent}%";
}

public sealed class BotTeamMatchStatusCalculator : BotCalculator
{
    public Input<float> botFieldUsageAvg = new(), playerFieldUsageAvg = new();
    public readonly Output<List<TeamMatchStatus>> matchStatus = new();

    readonly List<TeamMatchStatus> _teamStatuses = [];
    readonly Dictionary<int, float> _objectiveMaxHealths = [];

    protected override bool IsDirty() => true;

    protected override void Calculate()
    {
        foreach (var player in ServerPlayerManager.Instance?.playerInfos ?? [])
        {
            if (_teamStatuses.Find(status => status.TeamID == player.Id) is not { } team)
                _teamStatuses.Add(team = new() { TeamID = player.Id, IsBotTeam = player.Id == Bot.Team });
            team.OwnFieldUsagePercent = (team.IsBotTeam ? botFieldUsageAvg : playerFieldUsageAvg).Or(0);
            team.ObjectivesHealthPercent = GetObjectivesHealthPercentForTeam(player.Id);
        }
        matchStatus.Set(_teamStatuses);
    }

    /// <summary>Of what the team had at first: what has fallen counts as nothing.</summary>
    float GetObjectivesHealthPercentForTeam(int team)
    {
        if (ObjectiveTargetManager.Instance.TeamObjectivesList.Find(one => one.teamId == team) is not { } objectives) return 0;
        BasicUnitBehaviour?[] all = [objectives.rightTower, objectives.leftTower, objectives.mainBase];
        if (!_objectiveMaxHealths.TryGetValue(team, out var most))
            _objectiveMaxHealths[team] = most = all.Sum(static one => one.Exists() ? one.MaxHp : 0);
        return 100 * all.Sum(static one => one.Exists() ? one.CurrentHp : 0) / Math.Max(1, most);
    }
}
