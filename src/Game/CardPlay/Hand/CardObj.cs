using Engine.Interface;

namespace GameCore.Multiplayer;

/// <summary>A place of the hand: shows its card, and how far the energy goes towards it.</summary>
public sealed class CardObj : BoxPart, IPressHandler
{
    const float Lift = 48, LiftSeconds = 0.12f;

    readonly CardTile tile = new() { IsPlain = true };
    readonly SceneObject back = CardBack.Build();
    Tween _myTween;
    SceneObject? _dragObject;
    bool _isInDrag, _changeCardImage, isRaised, isHeldBack;
    Vector2 home;

    public CardObj(float width)
    {
        tile.Self.LocalScale = new(width / CardTile.Size.X);
        back.Sized(CardTile.Size.X, CardTile.Size.Y).LocalScale = tile.Self.LocalScale;
        _ = new SceneObject("Slot") { this, new TouchArea { Margin = 6 }, tile.Self.Hidden(), back };
    }

    /// <summary>Others ignore fingers and energy, such as the preview of the next card.</summary>
    public bool isUsableCard = true;

    /// <summary>A card that is too dear keeps its colours.</summary>
    public bool _forceGrayScale;

    public int Index { get; init; }

    /// <summary>None until it has been dealt: so long its back is seen.</summary>
    public Card? Card { get; private set; }
    public bool IsCardLocked { get; private set; }

    /// <summary>Whether the card is shown as too dear.</summary>
    public bool IsGrey => _changeCardImage;

    protected override void OnStart() => home = Box.AnchoredPosition;

    public void SetCard(Card card, bool setWithoutSprite)
    {
        var before = Card;
        Card = card;
        if (setWithoutSprite) return;
        CardFaces.Show(tile, card);
        (back.Active, tile.Self.Active) = (false, true);
        if (card.Equals(before) || Self.IsDormant) return;
        tile.Self.KillTweens();
        tile.Self.LocalScale = new(0.6f * Box.Width / CardTile.Size.X);
        tile.Self.ScaleTo(Box.Width / CardTile.Size.X, 0.22f, Ease.OutBack).RealTime();
    }

    // ---- Choosing ----

    public void OnPress(Pointer pointer) => OnPointerDown();
    public void OnRelease(Pointer pointer) { }

    void OnPointerDown()
    {
        if (!isUsableCard || Card is null || CardController.Instance is not { } hand) return;
        SetAllCardStopDrag();
        OnSlotClicked();
        if (hand.ChosenSlot == this) Haptics.Current.Play(Haptic.Selection);
    }

    public void OnSlotClicked() => CardController.Instance?.SelectSlot(this);

    public void Selected()
    {
        StopPulse();
        isRaised = true;
        Self.SlideTo(home + new Vector2(0, Lift), LiftSeconds, Ease.OutCubic).RealTime();
        Self.ScaleTo(1.1f, 0.1f).RealTime().Then(() => Highlight(true));
    }

    public void UnSelected()
    {
        if (!isRaised) return;
        isRaised = false;
        Self.SlideTo(home, 0.15f, Ease.OutCubic).RealTime();
        Self.ScaleTo(1, 0.15f).RealTime();
        Highlight(false);
    }

    public void Highlight(bool enable)
    {
        tile.IsChosen = enable && isRaised;
        if (enable && isRaised) Self.ScaleTo(1, 0.15f, Ease.OutBack).RealTime();
    }

    // ---- Dragging: a copy of the card goes with the finger ----

    public SceneObject StartDrag()
    {
        _isInDrag = true;
        StopPulse();
        var copy = new CardTile { IsPlain = true, IsChosen = true };
        CardFaces.Show(copy, Card!);
        copy.Self.LocalScale = tile.Self.LocalScale;
        copy.With(new Canvas { Order = 10 }, new CanvasGroup { BlocksInput = false });
        tile.Self.Active = false;
        return _dragObject = World.Spawn(copy.Self, Self);
    }

    public void StopDrag()
    {
        _dragObject.OrNone()?.Destroy();
        (_dragObject, _isInDrag, tile.Self.Active) = (null, false, Card is not null);
    }

    public static void SetAllCardStopDrag()
    {
        foreach (var slot in CardController.Instance?.CardSlots ?? []) slot.StopDrag();
    }

    public void SetCardsLockStatus(bool locked) => IsCardLocked = locked;

    // ---- Energy ----

    /// <summary>The card steps back behind another one, whatever the energy. It can still be played.</summary>
    public void GreyOut()
    {
        (_forceGrayScale, _changeCardImage, isHeldBack) = (false, true, true);
        tile.Paid = 0;
        StopPulse();
    }

    /// <summary>It shows again at once how far the energy goes.</summary>
    public void RemoveGreyOut()
    {
        if (!isHeldBack) return;
        isHeldBack = false;
        if (Card is not null && ClientEnergyController.IsShown && !CardAvailable()) FillCardLoadingBar();
    }

    public void GrayscaleEffect() => _changeCardImage = true;

    protected override void OnFixedStep()
    {
        if (!isUsableCard || isHeldBack || Card is null || !ClientMatchManager.GamePlaying) return;
        if (!ClientEnergyController.IsShown) return;
        if (CheckEnergyIsFull() || CardAvailable()) return;
        if (!_forceGrayScale) GrayscaleEffect();
        if (_changeCardImage) FillCardLoadingBar();
    }

    /// <summary>Energy that grows no more is energy wasted: all cards call for a play.</summary>
    public bool CheckEnergyIsFull()
    {
        var energy = ClientEnergyController.MyClientEnergyController;
        if (energy is null || energy.CurrentEnergy < ClientEnergyController.MaxEnergy)
        {
            StopPulse();
            return false;
        }
        if (_changeCardImage) CardAvailable();
        if (!_myTween.IsPlaying && !_isInDrag && !isRaised)
            _myTween = Self.PunchScale(0.1f, 0.5f, vibrato: 2).Repeat();
        return true;
    }

    void StopPulse() => _myTween.Kill();

    public bool CardAvailable()
    {
        if (ClientEnergyController.MyClientEnergyController is not { } energy) return false;
        if (energy.CurrentEnergy < Card!.manaCost) return false;
        if (!_changeCardImage) return true;
        (_changeCardImage, tile.Paid) = (false, 1);
        if (!isRaised) Self.PunchScale(0.1f, 0.5f, vibrato: 2);
        return true;
    }

    public void FillCardLoadingBar()
    {
        var share = ClientEnergyController.MyClientEnergyController!.TotalEnergyPercentage;
        tile.Paid = Math.Clamp(share * ClientEnergyController.MaxEnergy / Card!.manaCost, 0, 0.999f);
    }
}
