namespace Engine;

/// <summary>What is known of an asset that was asked for: held while it is claimed, only watched afterwards.</summary>
sealed class ContentEntry(string key)
{
    Asset? held;
    WeakReference<Asset>? watched;

    public string Key => key;
    public int Claims { get; private set; }

    /// <summary>The load that is under way.</summary>
    public Task<Asset>? Loading { get; set; }

    public Asset? Asset =>
        held.OrNone() ?? (watched is not null && watched.TryGetTarget(out var seen) ? seen.OrNone() : null);

    public void Claim()
    {
        Claims++;
        held = Asset;
    }

    public void Release()
    {
        if (Claims > 0 && --Claims == 0 && held is not { NeverUnload: true }) held = null;
    }

    public void Keep(Asset asset)
    {
        asset.entry = this;
        watched = new(asset);
        if (Claims > 0 || asset.NeverUnload) held = asset;
    }
}
