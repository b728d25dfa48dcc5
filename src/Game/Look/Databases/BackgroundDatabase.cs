using Engine.Graphics;

namespace GameCore;

/// <summary>Backgrounds, and the pictures that players and clans choose from.</summary>
public sealed class BackgroundDatabase : ScriptableSingleton<BackgroundDatabase>
{
    public List<BackgroundData> textures = [];

    public List<BackgroundData> Textures => textures;
    public List<AvatarData> Avatars = [];
    public List<ClanImageData> ClanImages = [];

    /// <summary>The face by which others know a player: nobody has chosen one yet, so it follows from who he is.</summary>
    public AvatarData? AvatarOf(long userId) => Avatars.Count == 0 ? null : Avatars[(int)((ulong)userId % (ulong)Avatars.Count)];

    /// <summary>The face of somebody in a match. Bots have no account, so theirs follows from the name.</summary>
    public AvatarData? AvatarOf(PlayerInfo player) => AvatarOf(player.IsBot ? player.Name.Sum(static letter => letter) : player.UserID);

    /// <summary>All faces, for scenes and popups that show other players.</summary>
    public static string[] Faces(World world)
    {
        string[] keys = [];
        world.Run(() => keys = [.. Instance.Avatars.Select(static face => face.Picture.Key)]);
        return keys;
    }

    public AssetReference GetTextureReference(string name) =>
        textures.First(background => background.backgroundName == name).backgroundReference;
}

public sealed record BackgroundData(string backgroundName, AssetReference backgroundReference);

/// <param name="HeadZoom">So much enlarged about its middle, the picture shows little but the head.</param>
/// <param name="Lift">How much higher than others a squat figure stands, to look over its name before a battle.</param>
public sealed record AvatarData(string AvatarID, AssetReference Picture, float HeadZoom = 1, float Lift = 0)
{
    public Sprite? Avatar => Picture.Find<Sprite>();

    /// <summary>Whose face it is, from head to foot.</summary>
    public AssetReference Figure => World.Current.Content.Reference(CardFaces.Large + AvatarID);
    public Sprite? SmallFigure => World.Current.Content.Find<Sprite>(CardFaces.Small + AvatarID);
}

public sealed record ClanImageData(string ClanImageID, AssetReference Picture)
{
    public Sprite? ClanImage => Picture.Find<Sprite>();
}
