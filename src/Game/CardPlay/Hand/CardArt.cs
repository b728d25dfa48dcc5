using Engine.Graphics;
using Engine.Interface;

namespace GameCore.Multiplayer;

/// <summary>
/// One card, shown large. Its picture comes when it is seen and goes with it; until it has come the small one stands in.
/// </summary>
public sealed class CardArt : Image
{
    ContentHandle<Sprite>? large;

    public CardArt() => (KeepsAspect, CatchesInput) = (true, false);

    public Card? Card
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field = value;
            Drop();
            if (IsActive) Bring();
        }
    }

    protected override void OnEnabled() => Bring();
    protected override void OnDisabled() => Drop();

    void Bring()
    {
        Sprite = Card?.CardSprite;
        if (Card?.ArtInfoReference is not { } art) return;
        var load = large = art.Load<Sprite>();
        load.Completed += _ =>
        {
            if (load == large && load.Result is { } sprite) Sprite = sprite;
        };
    }

    void Drop()
    {
        Sprite = Card?.CardSprite;
        large?.Release();
        large = null;
    }
}
