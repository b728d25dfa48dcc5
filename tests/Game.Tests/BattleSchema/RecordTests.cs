namespace Game.Tests;

public class RecordTests : TestWorld
{
    [Fact]
    public void A_copy_to_be_sent_holds_no_match_token()
    {
        var player = new PlayerInfo { MatchToken = "secret", TeamState = new() };
        var copy = player.Clone();
        copy.TeamState!.NegativeXSideTowerAlive--;
        Assert.Equal(("", "secret", 1), (copy.MatchToken, player.MatchToken, player.TeamState.AliveTowerCount));
    }

    [Fact]
    public void A_fallen_base_stays_down()
    {
        var team = new TeamStateInfo { NegativeXSideTowerAlive = 0, PositiveXSideTowerAlive = 0 };
        Assert.Equal(1, team.AliveObjectiveCount);
        team.IsBaseAlive = false;
        team.IsBaseAlive = true;
        Assert.Equal(0, team.AliveObjectiveCount);
    }

    [Fact]
    public void Players_are_found_by_their_marks()
    {
        var info = new GameInfo { PlayerInfos = [new() { Id = 2 }, new() { Id = 3 }] };
        Assert.Equal((null, 2, null), (info.MyPlayerInfo, info.EnemyPlayerInfo!.Id, info.WinnerPlayerInfo));
    }

    [Fact]
    public void Records_survive_as_bytes_and_nothing_else_does()
    {
        var card = new PlayedCardInfo { SpawnPositions = [new(1, 2, 3), new(4, 5, 6)] };
        var bytes = card.ToByteArray();
        Assert.Equal(card.SpawnPositions, PlayedCardInfo.FromByteArray(bytes)!.SpawnPositions);
        var lines = new FrontlineStatus { CurrentFrontlines = { [2] = 1, [3] = 0 } };
        Assert.Equal(lines.CurrentFrontlines, FrontlineStatus.FromByteArray(lines.ToByteArray())!.CurrentFrontlines);
        Assert.Null(GameInfo.FromByteArray(null));
        Assert.Throws<FormatException>(() => GameInfo.FromByteArray(bytes));
        Assert.Throws<FormatException>(() => PlayedCardInfo.FromByteArray(bytes[..^1]));
        card.SpawnPositions[0] = new(float.NaN, 0, 0);
        Assert.Throws<FormatException>(() => PlayedCardInfo.FromByteArray(card.ToByteArray()));
    }

    [Fact]
    public void Damaged_records_are_refused_without_harm()
    {
        var bytes = new GameInfo { PlayerInfos = [new() { Name = "Ann", TeamState = new() }, new()] }.ToByteArray();
        var random = new RandomSource(1);
        for (var i = 0; i < 20_000; i++)
        {
            var damaged = bytes.ToArray();
            for (var wrong = random.Range(1, 6); wrong > 0; wrong--)
                damaged[random.Range(0, bytes.Length)] = (byte)random.Range(0, 256);
            try
            {
                GameInfo.FromByteArray(damaged);
            }
            catch (FormatException)
            {
            }
        }
    }

    static byte[] Written(ProtocolToken token)
    {
        var packet = new Packet(BattleSchema.Table);
        token.Write(packet);
        return packet.Written.ToArray();
    }

    [Fact]
    public void Tokens_travel_in_the_order_of_their_fields()
    {
        Assert.Equal(new byte[20], Written(new GameplayProgressToken()));
        var sent = new PlayerConnectToken
        {
            PlayerName = "Ann",
            MatchTokenData = "match",
            UserTokenData = "access",
            UserGameMode = 1,
        };
        var read = new PlayerConnectToken();
        read.Read(new Packet(BattleSchema.Table).Load(Written(sent)));
        Assert.Equal(("match", "access", 1), (read.MatchTokenData, read.UserTokenData, read.UserGameMode));
        Assert.Equal("PlayerName: Ann", read.ToString());
    }
}
