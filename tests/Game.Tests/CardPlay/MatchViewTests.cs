using Engine.Interface;
using GameCore;
using GameCore.Multiplayer;
using GameCore.UI;
using PoolSystem;
using Units;

namespace Game.Tests.CardPlay;

/// <summary>What a player sees and can do besides playing cards, up to the way back to the menu.</summary>
public class MatchViewTests
{
    static ClientMatchManager Match => ClientMatchManager.Instance!;

    [Theory]
    [InlineData(Battle.Own, "Result.GetRewards")]
    [InlineData(3, "Common.Continue")]
    [InlineData(-1, "Common.Continue")]
    public void A_match_ends_with_its_result_and_a_way_out(int winner, string way)
    {
        using var battle = new Battle();
        battle.World.Run(() => ServerMatchManager.Instance.EndGame(winner, GameEndType.Normal));
        battle.Advance(0.1);
        Assert.Equal((winner == Battle.Own, winner == -1), battle.Ask(static () => (Match.IsWinner, Match.IsDraw)));
        battle.Until(() => battle.Button("Continue") is not null);
        Assert.Contains(battle.Ask(() => battle.Button("Continue")!.Self.GetAll<Text>()), text => text.Key == way);
        battle.Tap("Continue");
        battle.Until(static () => World.Current.Scenes.Active.Name == "MainScene");
        Assert.DoesNotContain(battle.Lines, static line => line.StartsWith("Error", StringComparison.Ordinal));
    }

    [Fact]
    public void An_end_that_cannot_be_shown_leads_to_the_menu()
    {
        using var battle = new Battle();
        battle.World.Run(static () => GameEndEvent.Post(new GameEndInfoToken { GameInfoByteArray = [1, 2, 3], WinnerTeamId = Battle.Own }));
        battle.Until(static () => World.Current.Scenes.Active.Name == "MainScene");
    }

    [Fact]
    public void Each_player_shows_his_own_face()
    {
        using var battle = new Battle();
        var (own, enemy) = battle.Ask(static () => (Match.playerFace.Sprite, Match.enemyFace.Sprite));
        Assert.NotNull(own);
        Assert.NotNull(enemy);
        Assert.Equal((own, enemy), battle.Ask(static () => (BackgroundDatabase.Instance.AvatarOf(0)!.Avatar,
            BackgroundDatabase.Instance.AvatarOf(ClientPlayerManager.EnemyPlayerInfo!)!.Avatar)));
    }

    [Fact]
    public void Whoever_has_seen_enough_of_a_victory_taps_on()
    {
        using var battle = new Battle();
        battle.World.Run(static () => ServerMatchManager.Instance.EndGame(Battle.Own, GameEndType.Normal));
        battle.Advance(2.2);
        for (var tap = 0; tap < 2; tap++)
        {
            battle.Tap(new Vector2(540, 960));
            battle.Advance(0.3);
        }
        Assert.NotNull(battle.Button("Continue"));
    }

    [Theory]
    [InlineData(Battle.Own, true)]
    [InlineData(3, false)]
    [InlineData(-1, false)]
    public void Coins_rain_for_a_winner_and_are_gone_before_the_result(int winner, bool rains)
    {
        using var battle = new Battle();
        battle.World.Run(() => ServerMatchManager.Instance.EndGame(winner, GameEndType.Normal));
        var most = 0;
        battle.Until(() =>
        {
            most = Math.Max(most, Coins());
            return battle.Button("Continue") is not null;
        });
        Assert.Equal((rains, 0), (most > 0, battle.Ask(Coins)));
    }

    [Fact]
    public void One_coin_more_falls_than_a_shower_counts()
    {
        using var battle = new Battle();
        battle.World.Run(static () => World.Current.Spawn(new("Shower") { new CoinDropper { CountOfCoinsToDrop = 3, DropFrequency = 0.05f } }));
        battle.Advance(0.8);
        Assert.Equal(4, battle.Ask(Coins));
    }

    static int Coins()
    {
        var falling = 0;
        foreach (var coin in ObjectPooler.Instance.Self.Find("DropCoin")!.Children) falling += coin.Active ? 1 : 0;
        return falling;
    }

    [Fact]
    public void An_emote_is_shown_when_the_server_has_passed_it_on_and_the_next_has_to_wait()
    {
        using var battle = new Battle();
        var seen = new List<int>();
        battle.World.Run(() => ClientEmoteManager.OnEmoteReceived_Client += (sender, _) => seen.Add(sender));
        battle.Tap("Emotes");
        battle.Tap(battle.Ask(static () => EmotesScriptableObject.Instance.Emotes[0].emoteName));
        battle.Advance(0.2);
        Assert.Contains(Battle.Own, seen);
        Assert.Null(battle.Button("Emotes"));
        battle.Advance(3);
        Assert.NotNull(battle.Button("Emotes"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_opponents_words_hide_none_of_his_towers(bool isSecond)
    {
        using var battle = new Battle(isSecond: isSecond);
        battle.Advance(2); // the camera has arrived
        battle.World.Run(static () => ClientEmoteManager.Instance.Client_HandleIncomingEmotes(3, EmotesScriptableObject.Instance.Emotes[^1].emoteId));
        battle.Advance(0.3);
        var balloon = battle.Ask(static () => EmoteController.Instance.Self.GetAll<SpeechBalloon>()
            .Single(static balloon => balloon.IsShown).Self.Find("Balloon")!.Box());
        var towers = battle.Ask(static () => ServerUnitManager.Instance.AllObjectives.Where(static tower => tower!.State.Team == 3)
            .SelectMany(static tower => (Vector3[])[tower!.Self.Position, tower.Self.Position + new Vector3(0, 3.5f, 0)]).ToList());
        Assert.Equal(6, towers.Count);
        Assert.DoesNotContain(towers, tower => balloon.Area.Contains(balloon.FromScreen(battle.On(tower))));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Players_build_on_their_own_ground_whichever_side_they_are_on(bool isSecond)
    {
        using var battle = new Battle(GameMode.CaptureArea, isSecond);
        battle.SetEnergy(10);
        battle.World.Run(static () => Sites[0].BaseGroup.CaptureGroup(Battle.Own));
        battle.World.Run(static () => Sites[^1].BaseGroup.CaptureGroup(3));
        battle.Advance(0.1);
        battle.Tap(battle.On(battle.Ask(static () => Sites[^1].Self.Position)));
        battle.Advance(0.1);
        Assert.Null(battle.Button("Tower"));
        battle.Tap(battle.On(battle.Ask(static () => Sites[0].Self.Position)));
        battle.Tap("Tower");
        battle.Until(static () => Sites[0].hasSummonedTower);
        Assert.Equal(Battle.Own, battle.Ask(static () => Sites[0].SummonedUnit!.State.Team));
        battle.Advance(1.2);
        Assert.NotEmpty(battle.Ask(static () => Sites[0].SummonedUnit!.hpBar!.levelTexts)); // as over all that a side defends
    }

    static List<ConstructionBaseController> Sites => CaptureAreaSceneSetupManager.Instance.ConstructionBases;

    [Fact]
    public void A_card_over_the_field_shows_its_unit_as_large_as_it_will_be()
    {
        using var battle = new Battle(GameMode.CaptureArea);
        battle.SetEnergy(10);
        var slot = battle.Hand.CardSlots.First(static slot => slot.Card is { type: Card.CardType.Unit });
        battle.Press(battle.On(slot));
        battle.Move(battle.On(Battle.OwnGround));
        battle.Move(battle.On(Battle.OwnGround) + Vector2.One);
        battle.Advance(0.1);
        var ghosts = new List<SceneObject>();
        foreach (var root in battle.World.Scenes.Active.Roots)
            if (root.Get<BasicUnitBehaviour>() is { Entity: null or { IsAttached: false } }) ghosts.Add(root);
        Assert.Equal(slot.Card!.unitCount, ghosts.Count);
        Assert.All(ghosts, static ghost => Assert.Equal(new Vector3(0.75f), ghost.LocalScale));
    }

    [Fact]
    public void Who_stays_away_too_long_has_left_the_match()
    {
        using var battle = new Battle();
        Away(4);
        battle.Advance(2);
        Assert.True(battle.Ask(static () => ClientMatchManager.InstanceExists));
        Away(6);
        battle.Until(static () => World.Current.Scenes.Active.Name == "MainScene");

        void Away(double seconds)
        {
            battle.World.Pause(true);
            battle.World.Sleep(seconds);
            battle.World.Pause(false);
        }
    }
}
