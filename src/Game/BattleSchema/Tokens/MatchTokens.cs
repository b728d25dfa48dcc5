/// <summary>Where a played card's units or effect shall appear: a <see cref="PlayedCardInfo"/>.</summary>
public sealed class PlayedCardToken : ProtocolToken
{
    public byte[] PlayedCardInfoByteArray = [];

    protected override void Fields(Packet packet) => PlayedCardInfoByteArray = packet.Block(PlayedCardInfoByteArray);
}

/// <summary>The players that were paired: a <see cref="GameInfo"/>.</summary>
public sealed class PlayerInfoUpdaterToken : ProtocolToken
{
    public byte[] GameInfoByteArray = [];

    protected override void Fields(Packet packet) => GameInfoByteArray = packet.Block(GameInfoByteArray);
}

/// <summary>A round begins.</summary>
public sealed class GameStartInfoToken : ProtocolToken
{
    public byte[] GameInfoByteArray = [];

    /// <summary>The server's time when the round began.</summary>
    public float GameStartTime;
    public GameStartType StartType;
    public RoundStatus StatusOfRound;

    protected override void Fields(Packet packet)
    {
        GameInfoByteArray = packet.Block(GameInfoByteArray);
        GameStartTime = packet.Float(GameStartTime);
        StartType = packet.Enum(StartType);
        StatusOfRound = packet.Enum(StatusOfRound);
    }
}

/// <summary>News of a running match. The sender fills only what <see cref="ChangeType"/> asks for.</summary>
public sealed class GameplayProgressToken : ProtocolToken
{
    /// <summary>A <see cref="GameInfo"/>; empty when the players' records have not changed.</summary>
    public byte[] GameInfoByteArray = [];
    public ProgressChangeType ChangeType;
    public RoundStatus StatusOfRound;
    public float EnergyMultiplier;

    /// <summary>Empty, or the record that <see cref="ChangeType"/> names.</summary>
    public byte[] AdditionalDataBytes = [];

    protected override void Fields(Packet packet)
    {
        GameInfoByteArray = packet.Block(GameInfoByteArray);
        ChangeType = packet.Enum(ChangeType);
        StatusOfRound = packet.Enum(StatusOfRound);
        EnergyMultiplier = packet.Float(EnergyMultiplier);
        AdditionalDataBytes = packet.Block(AdditionalDataBytes);
    }
}

public sealed class GameEndInfoToken : ProtocolToken
{
    public byte[] GameInfoByteArray = [];

    /// <summary>The id of the player who won; -1 for a draw.</summary>
    public int WinnerTeamId;
    public GameEndType endType;

    protected override void Fields(Packet packet)
    {
        GameInfoByteArray = packet.Block(GameInfoByteArray);
        WinnerTeamId = packet.Int(WinnerTeamId);
        endType = packet.Enum(endType);
    }
}
