using Engine.Graphics;
using Engine.Interface;

namespace GameCore.Multiplayer;

/// <summary>A large picture. It comes when it is seen, and goes with it.</summary>
public class LargeArt : Image
{
    ContentHandle<Sprite>? large;

    public LargeArt() => (KeepsAspect, CatchesInput) = (true, false);

    public AssetReference? Art
    {
        get;
        set
        {
            field = value;
            Drop();
            if (IsActive) Bring();
        }
    }

    /// <summary>What is shown until it has come.</summary>
    protected virtual Sprite? Small => null;

    protected override void OnEnabled() => Bring();
    protected override void OnDisabled() => Drop();

    void Bring()
    {
        Sprite = Small;
        if (Art is not { } art) return;
        var load = large = art.Load<Sprite>();
        load.Completed += _ =>
        {
            if (load == large && load.Result is { } sprite) Sprite = sprite;
        };
    }

    void Drop()
    {
        Sprite = Small;
        large?.Release();
        large = null;
    }
}

/// <summary>One card, shown large. Until its picture has come the small one stands in.</summary>
public sealed class CardArt : LargeArt
{
    public Card? Card
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field = value;
            Art = value?.ArtInfoReference;
        }
    }

    protected override Sprite? Small => Card?.CardSprite;
}
