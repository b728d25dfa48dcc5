using Engine.Graphics;
using Engine.Interface;

namespace GameCore.UI;

/// <summary>Gives an image its sprite out of an atlas that the scene has loaded. Without the atlas it keeps what it shows.</summary>
public sealed class SpriteFromAtlas : Scenelet
{
    readonly TaskCompletionSource<bool> _imageLoadingSource = new();

    public AtlasType atlasType;
    public string spriteName = "";

    /// <summary>The image on its own object, unless it is told another one.</summary>
    public Image? image;

    SpriteAtlas? _currentAtlas;

    /// <summary>Ends when the image shows the sprite.</summary>
    public Task SpriteLoadingTask => _imageLoadingSource.Task;

    public string SpriteName
    {
        set => spriteName = value;
    }

    protected override void OnStart()
    {
        if (SpriteDatabase.Instance.GetAtlasReferenceByItemName($"{atlasType}") is not { } reference) return;
        _currentAtlas = AddressableManager.UIAtlases.GetValueOrDefault(reference);
        if (_currentAtlas is null || (image ??= Get<Image>()) is not { } shown) return;
        if (_currentAtlas[spriteName] is not { } sprite)
        {
            Log.Warning($"Error while setting sprite from atlas: {Self.Path} asks {atlasType} for \"{spriteName}\", which it doesn't have.");
            return;
        }
        shown.Sprite = sprite;
        _imageLoadingSource.TrySetResult(true);
    }
}
