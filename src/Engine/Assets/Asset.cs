namespace Engine;

/// <summary>
/// Data that many objects share and none of them changes: a template, a picture, a settings asset. A world holds one
/// object for each, so assets compare by identity.
/// </summary>
public abstract class Asset : Destroyable
{
    /// <summary>Kept in memory also when nothing refers to it any more.</summary>
    public bool NeverUnload { get; set; }

    /// <summary>What the asset was made from, and the assets that it needs: they live as long as it does.</summary>
    internal object? holds;

    internal ContentEntry? entry;

    /// <summary>Frees what the asset holds. From now on it reads as absent.</summary>
    public void Unload()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        OnUnload();
    }

    protected virtual void OnUnload() { }
}
