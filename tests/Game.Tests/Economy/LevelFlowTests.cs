using _Scripts.GameCore.Editor;
using Engine.Interface;
using GameStateSystem;
using LevelSystem;
using Models;
using StatisticsSystem;

namespace Game.Tests.Economy;

public sealed class LevelFlowTests : TestWorld
{
    public LevelFlowTests() => world.Run(() => GameProgram.Define(world));

    /// <summary>The first level takes five points.</summary>
    [Theory]
    [InlineData("+4", GameState.LevelState)]
    [InlineData("+4 +1", GameState.LevelWinState)]
    [InlineData("-2", GameState.LevelState)]
    [InlineData("-2 -1", GameState.LevelLoseState)]
    [InlineData("+5 -9", GameState.LevelWinState)]
    public void The_score_decides_once(string presses, GameState result)
    {
        world.Scenes.Define("Level1", static () => [new SceneObject("Level") { new LevelStateManager(), new LevelScoreButton() }]);
        world.Run(static () => StatisticsManager.Instance.SetInteger("levelScore", 3)); // of an earlier level
        world.Run(() => world.Scenes.Load("Level1"));
        world.Step();
        world.Step();
        world.Run(() =>
        {
            GameStateManager.Instance!.ChangeGameState(GameState.LevelState);
            var button = world.Scenes.Active.Roots[0].Require<LevelScoreButton>();
            foreach (var press in presses.Split(' '))
            {
                button.scoreChange = int.Parse(press);
                button.ChangeScore();
            }
            Assert.Equal(result, GameStateManager.Instance.CurrentGameState);
        });
    }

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
