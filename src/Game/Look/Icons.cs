using System.Text.Json;
using Engine.Graphics;

namespace Game.Look;

/// <summary>
/// The small pictures of the interface by name: coloured things such as "coin", without their white rim as "coin_plain",
/// and white signs such as "sign_gear". They are loaded before the first screen and stay.
/// </summary>
public static class Icons
{
    const string Key = "icons", Picture = "pictures/icons";

    static SpriteAtlas Atlas => World.Current.Content.Get<SpriteAtlas>(Key);

    public static IEnumerable<string> Names => Atlas.Names;

    public static Sprite Get(string name) => Atlas[name] ?? throw new KeyNotFoundException($"There is no icon {name}.");

    public static async Task Load()
    {
        var content = World.Current.Content;
        if (!content.Has(Key)) content.Define(Key, Make, Picture);
        if (await content.Load<SpriteAtlas>(Key) is { } atlas) atlas.NeverUnload = true;
    }

    static SpriteAtlas Make()
    {
        var world = World.Current;
        var index = JsonSerializer.Deserialize<Dictionary<string, float[]>>(world.Assets.Text($"{Picture}.json")!)!;
        return new(world.Content.Get<Texture>(Picture), index.Select(icon =>
            (icon.Key, new Rect(icon.Value[0], icon.Value[1], icon.Value[2], icon.Value[3]))));
    }
}
