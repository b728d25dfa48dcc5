using Engine.Interface;
using GameCore.Bots;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;
using static GameCore.UI.DevelopersPage;

namespace GameCore.UI;

/// <summary>For developers: takes a hand in the match. All but leaving it needs the server in this process.</summary>
static class MatchmakingMenu
{
    const string FirstUnit = "35";
    const float Fast = 10;

    public static SceneObject Build()
    {
        var unit = FirstUnit;
        return Lines(
            Line("Leave the match", Button("Shutdown", Looks.Coral, Shutdown, 32)),
            Line("The other side has lost", Button("End Game", Looks.Sun, EndGame, 32)),
            Line("Unit ID:", Input(unit, 3, text => unit = text).Sized(240, 92)),
            Line("Before the other base", Button("SpawnUnit", Looks.Sky, () => SpawnUnit(unit), 32)),
            Line("Ten times as fast", Button("Fast Energy", Looks.Leaf, static () => ServerEnergyController.SetEnergyGainSpeed(Fast), 32)),
            Line("Tell the bot's skill", Toggle(BotBrain.IsFirstMatchTestMode, static isOn => BotBrain.IsFirstMatchTestMode = isOn)));
    }

    static void Shutdown()
    {
        if (Network.Current.IsRunning) ClientMatchManager.ResetConnectionAndGoToMainmenu();
    }

    static bool IsServer => Network.Current.IsServer && SceneSetupManager.CurrentInstance.SetupCompleted;

    static void EndGame()
    {
        if (IsServer && ClientPlayerManager.MyPlayerInfo is { } me) ServerMatchManager.Instance.EndGameThenStop(me.Id);
    }

    static void SpawnUnit(string unit)
    {
        if (!IsServer || !int.TryParse(unit, out var id) || AddressableManager.ZarnPrefabDictionary.GetValueOrDefault(id).OrNone() is null) return;
        const int team = Architecture.SinglePlayerID;
        if (ObjectiveTargetManager.Instance.TeamObjectivesList.Find(static own => own.teamId == team)?.mainBase.OrNone() is not { } home) return;
        var forward = home.Self.Position.Z < 0 ? 10 : -10;
        ServerUnitManager.Instance.SummonUnit(id, home.Self.Position + new Vector3(0, 0, forward), Quaternion.Identity, team, null);
    }
}

/// <summary>For developers: how good the bot is, each time that it thinks anew about it.</summary>
public sealed class FirstRoundAnalysisIndicator : Scenelet
{
    readonly Text skillModifierField = Label("", 30, Letters.Outlined);

    public FirstRoundAnalysisIndicator() => Layer("BotSkill", this, skillModifierField.Pin(new(0, 0.5f), 16, 0));

    protected override void OnStart() => BotTestSkillModifierAction.SkillModifierCalculated += Show;
    protected override void OnDestroyed() => BotTestSkillModifierAction.SkillModifierCalculated -= Show;

    void Show(float current, float highest) => skillModifierField.Value = BotBrain.IsFirstMatchTestMode
        ? $"Current Modifier: {current:0.00}\nHighest Modifier: {highest:0.00}" : "";
}
