using Engine.Graphics;

namespace GameCore;

/// <summary>Backgrounds, and the pictures that players and clans choose from.</summary>
public sealed class BackgroundDatabase : ScriptableSingleton<BackgroundDatabase>
{
    public List<BackgroundData> textures = [];

    public List<BackgroundData> Textures => textures;
    public List<AvatarData> Avatars = [];
    public List<ClanImageData> ClanImages = [];

    public AssetReference GetTextureReference(string name) =>
        textures.First(background => background.backgroundName == name).backgroundReference;
}

public sealed record BackgroundData(string backgroundName, AssetReference backgroundReference);

public sealed record AvatarData(string AvatarID, AssetReference Picture)
{
    public Sprite? Avatar => Picture.Find<Sprite>();
}

public sealed record ClanImageData(string ClanImageID, AssetReference Picture)
{
    public Sprite? ClanImage => Picture.Find<Sprite>();
}
