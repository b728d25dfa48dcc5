/*
 * Cuts one texture into named sprites when built and looks them up by exact, case-sensitive name.
 */
namespace Engine.Graphics;

/// <summary>Sprites that share a texture, by name.</summary>
public sealed class SpriteAtlas : Asset
{
    readonly Dictionary<string, Sprite> sprites = new(StringComparer.Ordinal);

    public SpriteAtlas(Texture texture, IEnumerable<(string Name, Rect Region)> regions)
    {
        Texture = texture;
        // A repeated name throws here.
        foreach (var (name, region) in regions) sprites.Add(name, new Sprite(texture, region) { Name = name });
    }

    public Texture Texture { get; }
    public int Count => sprites.Count;
    public IEnumerable<string> Names => sprites.Keys;

    /// <summary>
    /// Null for an unknown name.
    /// </summary>
    public Sprite? this[string name] => sprites.GetValueOrDefault(name);

    /// <summary>
    /// The sprites draw from this texture, so they go out of use with the atlas.
    /// </summary>
    protected override void OnUnload() => Texture.Unload();
}
