using Engine.Graphics;
using Engine.Interface;

namespace GameCore.UI;

/// <summary>Plays the pictures of an atlas, "0001" and on, in the image beside it. They are in memory only while it plays.</summary>
public sealed class ImageAnimator : Scenelet
{
    public Sprite?[] images = new Sprite?[29];

    /// <summary>Seconds that a picture is seen.</summary>
    public float frameRate = 0.1f;
    public int currentIndex;
    public Image? imageComp;
    public AtlasType atlasType;

    /// <summary>Plays what it has been given, from the beginning on.</summary>
    public bool isConstantImage;

    SpriteAtlas? _currentAtlas;
    Routine? playing;
    int calls;

    protected override void OnCreated() => imageComp ??= Get<Image>();

    protected override void OnStart()
    {
        if (isConstantImage) Play();
        else if (playing is null && imageComp.Exists()) imageComp.Enabled = false;
    }

    public async void SetSpriteAnim() => await Bring();

    /// <summary>True once it plays; false when there is nothing to play, or somebody has thought better of it meanwhile.</summary>
    public async Task<bool> Bring()
    {
        if (Architecture.IsStandaloneServer) return false;
        ReleaseSpriteAnim();
        var call = calls;
        if (SpriteDatabase.Instance.GetAtlasReferenceByItemName($"{atlasType}") is not { } reference) return false;
        var atlas = await AddressableManager.LoadAssetAsync<SpriteAtlas>(reference, "MainScene");
        if (atlas is null) return false;
        if (call != calls || IsDestroyed)
        {
            AddressableManager.ReleaseSingleAsset(atlas);
            return false;
        }
        _currentAtlas = atlas;
        for (var i = 0; i < Math.Min(images.Length, atlas.Count); i++) images[i] = atlas[$"{i + 1:0000}"];
        Play();
        return true;
    }

    /// <summary>Stops, and gives the pictures back.</summary>
    public void ReleaseSpriteAnim()
    {
        calls++;
        if (_currentAtlas is { } atlas)
        {
            AddressableManager.ReleaseSingleAsset(atlas);
            Array.Clear(images);
            _currentAtlas = null;
        }
        if (isConstantImage) return;
        playing?.Stop();
        playing = null;
        if (imageComp.Exists()) (imageComp.Enabled, imageComp.Sprite) = (false, null);
    }

    void Play()
    {
        playing?.Stop();
        if (IsActive) playing = StartRoutine(Frames());
    }

    IEnumerator<Wait> Frames()
    {
        if (imageComp.Exists()) imageComp.Enabled = true;
        while (imageComp.Exists())
        {
            currentIndex = (currentIndex + 1) % images.Length;
            imageComp.Sprite = images[currentIndex];
            yield return Wait.Seconds(frameRate);
        }
    }
}
