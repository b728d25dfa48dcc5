/*
 * Loads a sprite through an asset reference and puts it into the Image on the same object. OnStart
 * finds the image and, if it is to load at once, disables it and calls LoadAsset; the load's
 * callback passes the sprite to Show, which keeps it and enables the image.
 */
using Engine.Graphics;
using Engine.Interface;

namespace GameCore.AdressableManagement;

/// <summary>Fills the image of its object with a picture that it loads, and hides the image until then.</summary>
public sealed class AddressableImageLoader : Scenelet
{
    public AssetReference? BackgroundImageReference;
    public bool LoadOnStart = true;

    Sprite? _loadedSprite;

    public Image ImageComponent { get; private set; } = null!;

    protected override void OnStart()
    {
        ImageComponent = Self.Require<Image>();
        if (!LoadOnStart || BackgroundImageReference is null) return;
        ImageComponent.Enabled = false;
        LoadAsset();
    }

    public void LoadAsset()
    {
        // A sprite that was loaded before is shown again without a new load.
        if (_loadedSprite.Exists()) Show(_loadedSprite);
        else if (BackgroundImageReference is { } reference)
            reference.LoadAssetAsyncIM<Sprite>("").Completed += load =>
            {
                if (load.Result is { } sprite) Show(sprite);
                else World.Logger.Error($"Sprite load failed. GUID: ${reference.Guid}");
            };
    }

    void Show(Sprite sprite)
    {
        _loadedSprite = sprite;
        // The load can end after the object is destroyed, and then the image must not be touched.
        if (IsDestroyed) return;
        (ImageComponent.Sprite, ImageComponent.Enabled) = (sprite, true);
    }
}
