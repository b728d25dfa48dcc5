/// <summary>How far each team has come: the index of its frontline by team id.</summary>
public sealed class FrontlineStatus : Byteable<FrontlineStatus>
{
    public Dictionary<int, int> CurrentFrontlines = [];

    protected override void Fields(Packet packet) => CurrentFrontlines = packet.Map(CurrentFrontlines);
}

/// <summary>Whose tower stands on each construction base, by the base's id; 0 for none.</summary>
public sealed class ConstructionBaseBuiltStatus : Byteable<ConstructionBaseBuiltStatus>
{
    public Dictionary<int, int> CurrentConstructionBaseCaptureStatus = [];

    protected override void Fields(Packet packet) =>
        CurrentConstructionBaseCaptureStatus = packet.Map(CurrentConstructionBaseCaptureStatus);
}
