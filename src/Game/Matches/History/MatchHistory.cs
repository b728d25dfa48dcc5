namespace GameCore.Multiplayer;

/// <summary>Keeps the record of matches. A failed request throws.</summary>
public interface IMatchHistory
{
    Task<HistoryDto> HistoryStart(HistoryStartDto start);

    /// <summary>Closes a match. Asking again gives the same answer.</summary>
    Task<HistoryDto> HistoryEnd(HistoryEndDto end);
}

/// <summary>Where this server reports its match; none when nobody keeps a record.</summary>
public static class MatchHistory
{
    sealed class State
    {
        public IMatchHistory? Service;
    }

    public static IMatchHistory? Service
    {
        get => World.Current.Slot<State>().Service;
        set => World.Current.Slot<State>().Service = value;
    }
}
