namespace Engine;

/// <summary>
/// Packs that are not here yet. Labels and keys name them alike; a load fetches what it lacks by itself.
/// </summary>
public sealed partial class Content
{
    readonly Dictionary<Pack, Arrival> arrivals = [];

    sealed class Arrival
    {
        public Task Task = Task.CompletedTask;
        public long Bytes;
    }

    /// <summary>The bytes that a label or an asset still needs from elsewhere.</summary>
    public ContentHandle<long> MissingSize(string labelOrKey) =>
        Start(() => Task.FromResult(PacksFor(labelOrKey).Sum(pack => pack.Size)), () => 0, []);

    /// <summary>
    /// Fetches all that a label or an asset needs. <see cref="ContentHandle{T}.Download"/> tells how far it is.
    /// </summary>
    public ContentHandle<DownloadStatus> Download(string labelOrKey)
    {
        var packs = PacksFor(labelOrKey);
        var status = StatusOf(packs);
        return Start(async () =>
        {
            await Task.WhenAll(packs.Select(Fetch));
            return status();
        }, () => status().Fraction, packs);
    }

    /// <summary>Drops what was fetched for a label or an asset. What is in memory stays there.</summary>
    public ContentHandle<bool> ClearFetched(string labelOrKey) => Start(() =>
    {
        foreach (var pack in AllPacksFor(labelOrKey)) store.Clear(pack);
        return Task.FromResult(true);
    }, () => 0, []);

    /// <summary>The names of the catalogues of which there is a newer edition.</summary>
    public ContentHandle<IReadOnlyList<string>> FindCatalogueUpdates() => Start(store.FindUpdates, () => 0, []);

    public ContentHandle<bool> UpdateCatalogues(IReadOnlyList<string> names, bool clearUnused = false) =>
        Start(async () =>
    {
        await store.Update(names, clearUnused);
        return true;
    }, () => 0, []);

    IEnumerable<Pack> AllPacksFor(string labelOrKey) => Catalogue.Labelled(labelOrKey)
        .Concat(WithNeeds(labelOrKey).Select(key => Catalogue.Find(key)?.Pack).OfType<Pack>()).Distinct();

    IReadOnlyList<Pack> PacksFor(string labelOrKey) => [.. AllPacksFor(labelOrKey).Where(pack => !store.Has(pack))];

    /// <summary>Fetches a pack once, however many ask for it.</summary>
    Task Fetch(Pack pack)
    {
        if (arrivals.TryGetValue(pack, out var known)) return known.Task;
        var arrival = arrivals[pack] = new();
        return arrival.Task = Arrive();

        async Task Arrive()
        {
            try
            {
                await store.Fetch(pack, bytes => Interlocked.Exchange(ref arrival.Bytes, bytes));
            }
            finally
            {
                arrivals.Remove(pack);
            }
        }
    }

    Func<DownloadStatus> StatusOf(IReadOnlyList<Pack> packs)
    {
        if (packs.Count == 0) return static () => default;
        var total = packs.Sum(pack => pack.Size);
        return () => new(total, packs.Sum(pack => store.Has(pack) ? pack.Size
            : arrivals.TryGetValue(pack, out var arrival) ? Interlocked.Read(ref arrival.Bytes) : 0));
    }
}
