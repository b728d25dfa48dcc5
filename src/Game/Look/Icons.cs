using Engine.Graphics;

namespace Game.Look;

/// <summary>
/// The small pictures of the interface by name: coloured things such as "coin", without their white rim "coin_plain",
/// and white signs such as "sign_gear". They are loaded before the first screen and stay.
/// </summary>
public static class Icons
{
    const string Key = "pictures/icons";

    static SpriteAtlas Atlas => World.Current.Content.Get<SpriteAtlas>(Key);

    public static IEnumerable<string> Names => Atlas.Names;

    public static Sprite Get(string name) => Atlas[name] ?? throw new KeyNotFoundException($"There is no icon {name}.");

    public static async Task Load()
    {
        if (await World.Current.Content.Load<SpriteAtlas>(Key) is { } atlas) atlas.NeverUnload = true;
    }
}
