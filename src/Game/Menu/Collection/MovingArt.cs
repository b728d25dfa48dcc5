using Engine.Interface;

namespace GameCore.UI;

/// <summary>The picture in a card's tile. It can give way to a film of what the card does in battle, for cards that have one.</summary>
public sealed class MovingArt
{
    const float Corners = 20;

    readonly CardArt still;
    readonly Image film = new() { CatchesInput = false, Look = new(Color.White) { Radius = Corners } };
    readonly ImageAnimator animator = new();

    /// <param name="still">In its tile already.</param>
    public MovingArt(CardArt still)
    {
        this.still = still;
        still.Self.Add(new SceneObject("Film") { film, animator });
    }

    /// <summary>Shows its still picture.</summary>
    public Card? Card
    {
        get => still.Card;
        set
        {
            animator.ReleaseSpriteAnim();
            still.Self.KillTweens();
            still.Color = Color.White;
            still.Card = value;
        }
    }

    /// <summary>Begins to move, if there is a film and it has been delivered.</summary>
    public async void Play()
    {
        if (Card is not { InfoVideoURL.Length: > 0 } card || !AddressableUnitSpritesDownloader.isHeroSpritesReady) return;
        animator.atlasType = card.cardImageAtlasType;
        film.Pin(new(0.5f), card.cardImageOffsetXY.X, card.cardImageOffsetXY.Y, card.cardImageWidthHeight.X, card.cardImageWidthHeight.Y);
        if (!await animator.Bring()) return;
        film.Color = Color.White with { A = 0 };
        _ = still.FadeTo(0, 0.2f).RealTime();
        _ = film.FadeTo(1, 0.25f).RealTime();
    }
}
