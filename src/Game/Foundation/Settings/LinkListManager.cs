namespace LinkSystem
{
    /// <summary>A page outside the game: the key of its title, its address, and what stands for it.</summary>
    public sealed record LinksInfo(string title, string link, AssetReference MainSpriteReference);
}

/// <summary>Where players find the game outside of it. A link without an address is shown nowhere.</summary>
public sealed class LinkListManager : ScriptableSingleton<LinkListManager>
{
    public List<LinkSystem.LinksInfo> links = [];

    public List<LinkSystem.LinksInfo> GetLinkInfo() => links.FindAll(static info => info.link.Length > 0);
}
