namespace Engine;

/// <summary>
/// Where packs lie and where they come from. Worlds may share a store: it is called from many threads.
/// </summary>
public interface IPackStore
{
    Catalogue Catalogue { get; }

    /// <summary>Whether the files of a pack can be opened.</summary>
    bool Has(Pack pack);

    /// <summary>Brings a pack here, and tells how many bytes of it have arrived.</summary>
    Task Fetch(Pack pack, Action<long> arrived);

    /// <summary>Whether a pack has been fetched and is no longer what it was.</summary>
    bool IsDamaged(Pack pack) => false;

    /// <summary>Drops the local copy of a pack that can be fetched again.</summary>
    void Clear(Pack pack);

    Stream Open(string path);

    /// <summary>The names of the catalogues of which there is a newer edition.</summary>
    Task<IReadOnlyList<string>> FindUpdates();

    Task Update(IReadOnlyList<string> catalogues, bool clearUnused);
}
