using _Scripts.GameCore.Editor;
using Engine.Interface;
using GameStateSystem;
using LevelSystem;
using Models;
using PanelSystem;
using StatisticsSystem;

namespace Game.Tests.Economy;

public sealed class LevelFlowTests : TestWorld
{
    public LevelFlowTests() => world.Run(() => GameProgram.Define(world));

    void Start()
    {
        foreach (var level in (string[])["Level1", "Level2"])
            world.Scenes.Define(level, static () => [new SceneObject("Level") { new LevelStateManager(), new LevelScoreButton() }]);
        world.Run(static () => StatisticsManager.Instance.SetInteger("levelScore", 3)); // of an earlier level
        world.Run(() => world.Scenes.Load("Level1"));
        world.Step();
        world.Step();
    }

    void Press(int change)
    {
        var button = world.Scenes.Active.Roots[0].Require<LevelScoreButton>();
        button.scoreChange = change;
        button.ChangeScore();
    }

    /// <summary>The first level takes five points.</summary>
    [Theory]
    [InlineData("+4", GameState.LevelState)]
    [InlineData("+4 +1", GameState.LevelWinState)]
    [InlineData("-2", GameState.LevelState)]
    [InlineData("-2 -1", GameState.LevelLoseState)]
    [InlineData("+5 -9", GameState.LevelWinState)]
    public void The_score_decides_once(string presses, GameState result)
    {
        Start();
        world.Run(() =>
        {
            GameStateManager.Instance!.ChangeGameState(GameState.LevelState);
            foreach (var press in presses.Split(' ')) Press(int.Parse(press));
            Assert.Equal(result, GameStateManager.Instance.CurrentGameState);
        });
    }

    [Theory]
    [InlineData(5, "Level2")]
    [InlineData(-3, "Level1")]
    public void The_end_of_a_level_leads_on(int score, string next)
    {
        Start();
        world.Run(() =>
        {
            GameStateManager.Instance!.ChangeGameState(GameState.LevelState);
            Press(score);
            if (score > 0) LevelWinRootPanel.NextLevel();
            else LevelLoseRootPanel.ReplayLevel();
            Assert.Equal(GameState.LoadingState, GameStateManager.Instance.CurrentGameState);
        });
        var first = world.Scenes.Active;
        for (var i = 0; i < 200 && (world.Scenes.Active == first || world.Scenes.Active.Name != next); i++) world.Advance(0.1);
        Assert.Equal(next, world.Scenes.Active.Name);
        Assert.NotSame(first, world.Scenes.Active);
    }

    [Fact]
    public void No_level_follows_the_last_one() => world.Run(static () =>
    {
        var levels = LevelListManager.Instance;
        Assert.Equal(("Level2", null), (levels.GetNextLevelsInfo("Level1")?.levelName, levels.GetNextLevelsInfo(levels.levels[^1].levelName)));
    });

    [Fact]
    public void A_text_answers_to_its_own_keys_only() => world.Run(() =>
    {
        var text = new Text { Value = "…" };
        var changer = new TextChanger { replacedText = text, localizedKeys = ["Shop.Gems"] };
        changer.Setup("Shop.Coins");
        Assert.Equal("…", text.Value);
        changer.Setup("Shop.Gems");
        Assert.Equal(Texts.Current["Shop.Gems"], text.Value);
    });
}
