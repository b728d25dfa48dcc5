namespace _Scripts.ShopSystem;

/// <summary>Offers that the backend has given the player for some hours.</summary>
static class TimedOffers
{
    sealed class State
    {
        public readonly Dictionary<string, DateTime> Ends = [];
        public string? Shown;
    }

    static Dictionary<string, DateTime> Ends => World.Current.Slot<State>().Ends;

    /// <summary>The one that the shop shows now. Only one line of offers has an end, so there is never another.</summary>
    public static string? Shown
    {
        get => World.Current.Slot<State>().Shown;
        set => World.Current.Slot<State>().Shown = value;
    }

    public static void Take(IEnumerable<OfferTemplateDto> offers)
    {
        Ends.Clear();
        foreach (var offer in offers)
            if (offer is { Name: { } name, ActivePeriod: { } end }) Ends[name] = end;
    }

    /// <summary>None when the offer has no end, or is not the player's.</summary>
    public static TimeSpan? Left(string? offer) =>
        offer is not null && Ends.TryGetValue(offer, out var end) && end - World.Current.Time.UtcNow is { Ticks: > 0 } left ? left : null;
}
