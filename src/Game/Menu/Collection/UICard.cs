using Engine.Interface;
using GameCore.ProfileSystem;

namespace GameCore.UI;

/// <summary>A card of the player: how far it has come, or where it can be found. Bind it as often as needed.</summary>
public sealed class UICard : BoxPart
{
    /// <summary>Waits in an arena that is still to be reached; can be found already; owned.</summary>
    public enum LockType { Locked, Foundable, Unlocked }

    public static readonly Vector2 Size = CardTile.Size + new Vector2(0, 16 + CopiesBar.Size.Y);

    readonly Button button = new();
    readonly CopiesBar upgradeBar = new();
    readonly SceneObject isNew = Widgets.Badge("Chests.New", out _).Pin(new(1, 1), 14, 14).Hidden();
    Tween _shakingTween, calling;

    public UICard() => _ = new SceneObject("Card")
    {
        this, button, new TouchArea(), new UIObjectSoundSetter { SoundType = SoundType.CardClick },
        Tile.At(0, 0, CardTile.Size.X, CardTile.Size.Y),
        isNew, upgradeBar.At(10, CardTile.Size.Y + 16, CopiesBar.Size.X, CopiesBar.Size.Y),
    }.Sized(Size.X, Size.Y);

    public CardTile Tile { get; } = new();
    public Signal Clicked => button.Clicked;

    public Card? Card { get; private set; }
    public bool InDeck { get; set; }
    public LockType CardLockType { get; private set; }
    public bool IsLocked => CardLockType < LockType.Unlocked;
    public int UpgradeGoldCost { get; private set; }
    public int UpgradeCardCost { get; private set; }
    public bool GoldEnough { get; private set; }
    public bool CardsEnough { get; private set; }

    /// <summary>There are copies for the next level, and coins too.</summary>
    public bool CanUpgrade => GoldEnough && CardsEnough;

    public void SetCard(Card card)
    {
        Card = card;
        var cards = UserCardManager.Instance;
        var (gold, copies, goldEnough, cardsEnough) = (0, 0, false, false);
        var (level, owned) = (cards?.LevelOfCard(card) ?? 0, cards?.NumberOfCardsInInventory(card) ?? -1);
        cards?.CanUpgradeCard(card, out gold, out copies, out goldEnough, out cardsEnough);
        (UpgradeGoldCost, UpgradeCardCost, GoldEnough, CardsEnough) = (gold, copies, goldEnough, cardsEnough);

        var row = GameTables.Current.Card(card.Name)!;
        CardLockType = owned >= 0 ? LockType.Unlocked
            : ProfileManager.Instance.CurrentArena?.arenaType < row.Arena ? LockType.Locked : LockType.Foundable;
        CardFaces.Show(Tile, card);
        (Tile.IsLocked, Tile.IsFoundable) = (IsLocked, CardLockType == LockType.Foundable);
        isNew.Active = !IsLocked && !IsBare && SeenCards.IsNew(card);
        if (IsLocked) Tile.Words.Key = Tile.IsFoundable ? "Collection.InChests" : $"Menu.Arena.{ProfileManager.Instance.ArenaData[(int)row.Arena].Name}";
        Tile.Level.Value = $"{level}";
        upgradeBar.Self.Active = !IsLocked && !IsBare;
        if (upgradeBar.Self.Active) upgradeBar.Show(owned, level == UserCardManager.TopLevel ? 0 : copies);
    }

    public void RefreshCard()
    {
        if (Card is { } card) SetCard(card);
    }

    /// <summary>Only the card, without its copies.</summary>
    public bool IsBare { get; init; }

    /// <summary>Breathes: something can be done with it.</summary>
    public bool IsCalling
    {
        get => calling.IsPlaying;
        set
        {
            if (value == calling.IsPlaying) return;
            if (value) calling = Tile.Self.ScaleTo(1.05f, 1.2f, Ease.InOutSine).Repeat(back: true).RealTime();
            else calling.Kill();
            Tile.Self.LocalScale = Vector3.One;
        }
    }

    /// <summary>Rocks until it is told to stop: it could be the one to give way.</summary>
    public void StartShaking(float delay)
    {
        StopShaking();
        Self.LocalAngles = new(0, 0, -3);
        _shakingTween = Self.TurnTo(new(0, 0, 3), 0.2f, Ease.InOutSine).Delay(delay).Repeat(back: true).RealTime();
    }

    public void StopShaking()
    {
        if (_shakingTween.IsPlaying) _shakingTween.Kill();
        Self.LocalAngles = default;
    }

    public void DoPunchScale() => Self.PunchScale(0.1f, 0.5f, 2).RealTime();

    /// <summary>Jumps into its place when its turn comes.</summary>
    public void PopIn(float delay)
    {
        Self.KillTweens();
        Self.LocalScale = new(0.001f);
        Self.ScaleTo(1, 0.2f, Ease.OutBack).Delay(delay).RealTime();
    }
}
