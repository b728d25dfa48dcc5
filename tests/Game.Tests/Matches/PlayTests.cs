using GameCore.Multiplayer;
using static Game.Tests.Matches.Arena;

namespace Game.Tests.Matches;

/// <summary>What the server takes from a client, and what comes of a play.</summary>
public sealed class PlayTests : IDisposable
{
    readonly Arena arena = new();

    World World => arena.World;

    public void Dispose() => arena.Dispose();

    string? Refusal(string card, int sender, int team, params Vector3[] places) =>
        arena.Ask(() => PlayCheck.Refusal(sender, team, arena.Card(card), At(places)));

    [Fact]
    public void A_fair_play_is_taken()
    {
        Assert.Null(Refusal("Knight", Blue, Blue, new Vector3(2, 0, -5)));
        Assert.Null(Refusal("Wasp", Red, Red, new(2, 3, 5), new(0.8f, 3, 5)));
        Assert.Null(Refusal("Fireball", Blue, Blue, new Vector3(2, 0, 12)));
    }

    [Theory]
    [InlineData("another player's", "another player", "Knight", Blue, Red, 0f, 5f)]
    [InlineData("over the river", "out of bounds", "Knight", Blue, Blue, 0f, 5f)]
    [InlineData("nowhere", "out of bounds", "Knight", Blue, Blue, float.NaN, -5f)]
    [InlineData("off the field", "out of bounds", "Knight", Red, Red, 30f, 5f)]
    [InlineData("too few places", "places", "Wasp", Blue, Blue, 0f, -5f)]
    [InlineData("no card for players", "deck", "BallDroid", Blue, Blue, 0f, -5f)]
    public void A_forged_play_is_refused(string _, string reason, string card, int sender, int team, float x,
        float z) =>
        Assert.Contains(reason, Refusal(card, sender, team, new Vector3(x, 0, z)));

    [Fact]
    public void Only_cards_of_the_deck_and_the_hand_are_taken()
    {
        World.Run(() => ServerPlayerManager.Instance!.GetUserInfoByConnectionID(Blue)!.Deck =
            [.. AllCardsList.Instance!.AllCards.Take(8).Select(card => card.backendID)]);
        var hand = arena.Ask(() => ServerPlayerManager.Instance!.GetUserInfoByConnectionID(Blue)!.Hand!);
        string? Play(Card card) => Refusal(card.Name, Blue, Blue, [.. Enumerable.Repeat(new Vector3(0, 0, -5), card.unitCount)]);
        World.Run(() => arena.Energy(Blue).SetEnergy(10));
        Assert.Contains("deck", Refusal("Zap", Blue, Blue, new Vector3(0, 0, -5)));
        var (card, next) = (hand.Cards[0], hand.Next);
        Assert.Equal((null, "it is not in the hand"), (Play(card), Play(next)));
        hand.Play(card);
        Assert.Equal((null, "it is not in the hand"), (Play(next), Play(card)));
        World.Run(() => arena.Energy(Blue).SetEnergy(0));
        Assert.Equal("it can't be paid", Play(next));
    }

    [Fact]
    public void Nothing_that_a_player_can_choose_decides_the_opening_hand()
    {
        var deck = arena.Ask(static () => AllCardsList.Instance!.AllCards.Take(8).Select(card => card.backendID).ToList());
        var hands = Enumerable.Range(0, 20).Select(_ => arena.Ask(() => string.Join(' ',
            new ServerUserInfo { UserId = 7, UserMatchToken = "mine", Deck = deck }.Hand!.Cards.Select(card => card.Name))));
        Assert.True(hands.Distinct().Count() > 10);
    }

    [Fact]
    public void Nothing_is_taken_before_or_after_the_match()
    {
        arena.Fell(arena.Base(Red));
        Assert.Contains("no match", Refusal("Knight", Blue, Blue, new Vector3(0, 0, -5)));
        using var early = new Arena(hasStarted: false);
        Assert.Contains("no match",
            early.Ask(() => PlayCheck.Refusal(Blue, Blue, early.Card("Knight"), At(new Vector3(0, 0, -5)))));
    }

    /// <summary>On a tower, on a base, between both, at the line.</summary>
    [Theory]
    [InlineData(5.5f, -9)]
    [InlineData(0, -13)]
    [InlineData(3, -11)]
    [InlineData(0.3f, -3)]
    public void A_building_stands_beside_all_others(float x, float z)
    {
        World.Run(() => ServerUnitManager.Instance.SummonUnit(global::Units.UnitTemplates.IdOf("ToxicTurret"), new(0, 0, -4), Quaternion.Identity, Blue, null));
        World.Step();
        var play = At(new Vector3(x, 0, z));
        Assert.Null(arena.Ask(() => PlayCheck.PutOnGround(play, arena.Card("Mortar"), 0)));
        var units = arena.Ask(() => ServerUnitManager.Instance.GetTeamUnits(Blue)!.AllUnits.Select(unit => unit.Get<global::Units.BasicUnitBehaviour>()!));
        Assert.DoesNotContain(units, other => other.Touches(play.SpawnPositions[0], new(1.9f, 1, 1.9f)));
        var again = At(play.SpawnPositions[0]);
        Assert.Null(arena.Ask(() => PlayCheck.PutOnGround(again, arena.Card("Mortar"), 0)));
        Assert.Equal(play.SpawnPositions[0], again.SpawnPositions[0]); // the player's game has found the same place
    }

    [Fact]
    public void Where_a_tower_has_fallen_one_may_go_further()
    {
        Assert.NotNull(Refusal("Knight", Blue, Blue, new Vector3(5.5f, 0, 3.5f)));
        arena.Fell(arena.Tower(Red, left: false));
        Assert.Null(Refusal("Knight", Blue, Blue, new Vector3(5.5f, 0, 3.5f)));
        Assert.NotNull(Refusal("Jeep", Blue, Blue, new Vector3(-6, 0, 2.5f)));
    }

    [Fact]
    public void Who_comes_underground_is_known_once_and_only_when_he_is_there()
    {
        var way = arena.Ask(() => ServerUnitManager.Instance.PlayCard("Drill", Blue, arena.Card("Drill"), new(0, 0, -5)));
        Assert.Equal(0, arena.Count(Blue, "Drill"));
        World.Advance(3);
        Assert.Equal((1, true), (arena.Count(Blue, "Drill"), way.IsCompletedSuccessfully));
    }

    [Fact]
    public void A_play_costs_energy_and_brings_its_units_to_face_the_enemy()
    {
        World.Run(() => PlayCardEvent.Post("Barbarians", Red,
            new PlayedCardToken
            {
                PlayedCardInfoByteArray =
                At(new(1, 0, 5), new(0, 0, 6), new(-1, 0, 5), new(0, 0, 4)).ToByteArray()
            }));
        World.Step();
        Assert.Equal((4, 0f), (arena.Count(Red, "Barbarians"), arena.Energy(Red).CurrentEnergy));
        var unit = arena.Ask(() => ServerUnitManager.Instance.GetTeamUnits(Red)!.SpawnedUnits[0]);
        Assert.Equal(-1, Vector3.Transform(Vector3.UnitZ, unit.Self.Rotation).Z, 1e-3f);
        World.Run(() => PlayCardEvent.Post("Knight", Red,
            new PlayedCardToken { PlayedCardInfoByteArray = At(new Vector3(0, 0, 5)).ToByteArray() }));
        World.Step();
        Assert.Equal(0, arena.Count(Red, "Knight"));
    }

    [Fact]
    public void Units_may_come_one_after_the_other()
    {
        var card = arena.Card("Knight");
        (card.spawnTiming, card.spawnInterval) = (GameCore.Multiplayer.Card.SpawnTiming.Sequential, 0.5f);
        var play = arena.Ask(() => ServerUnitManager.Instance.ProcessCardPlayedAction(Blue, card, "Knight",
            At(new(0, 0, -5), new(2, 0, -5), new(4, 0, -5)), false));
        Assert.Equal(1, arena.Count(Blue, "Knight"));
        World.Advance(0.6);
        Assert.Equal(2, arena.Count(Blue, "Knight"));
        World.Advance(0.5);
        Assert.False(play.IsCompleted);
        World.Advance(0.5);
        Assert.Equal(3, Arena.Done(play).ResultUnits.Count);
    }

    [Fact]
    public void Who_listens_badly_does_not_stop_the_play()
    {
        World.Run(() => ServerUnitManager.OnServerCardSpawn += (_, _, _) =>
            throw new InvalidOperationException("a bad listener"));
        var play = arena.Ask(() => ServerUnitManager.Instance.ProcessCardPlayedAction(Blue, arena.Card("Knight"),
            "Knight", At(new Vector3(0, 0, -5)), false));
        Assert.True(Arena.Done(play).Successful);
        Assert.Contains(arena.Lines, line => line.StartsWith("a bad listener", StringComparison.Ordinal));
    }
}
