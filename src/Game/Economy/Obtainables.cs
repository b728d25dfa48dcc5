using DataManagement;
using DataManagement.DataTransferObjects;
using Engine.Graphics;

namespace ItemSystem.Obtainables;

public enum ObtainableType { Card, Chest, Coin, Diamond, Item }

/// <summary>Something that a step of the trophy road grants, so that screens show and claim all of it alike.</summary>
public interface IObtainable
{
    ObtainableType Type { get; set; }

    /// <summary>By which the backend names the card or chest.</summary>
    string? ObtainableID { get; set; }

    /// <summary>The step that grants it.</summary>
    string? TrophyID { get; set; }
    string? ObtainableName { get; set; }
    string? ObtainableSpriteName { get; set; }
    int ObtainableCount { get; set; }
    bool Obtained { get; set; }

    /// <summary>Has the picture.</summary>
    IItemCard? ItemCard { get; set; }

    /// <summary>Claims the whole step, with what it offers instead if that is chosen. A step that grants nothing is silent.</summary>
    void Obtain(Action<ObtainResponse>? responseCallback, bool isOptionalObtain, Action<RequestError>? error = null);
}

public class ObtainableItem : IObtainable
{
    public ObtainableType Type { get; set; } = ObtainableType.Item;
    public string? ObtainableID { get; set; }
    public string? TrophyID { get; set; }
    public string? ObtainableName { get; set; }
    public string? ObtainableSpriteName { get; set; }
    public int ObtainableCount { get; set; }
    public bool Obtained { get; set; }
    public IItemCard? ItemCard { get; set; }

    public void Obtain(Action<ObtainResponse>? responseCallback, bool isOptionalObtain, Action<RequestError>? error = null) =>
        DataHandler.Instance.ObtainRequest(TrophyID ?? "", isOptionalObtain, responseCallback, error);
}

public sealed class ObtainableCard : ObtainableItem
{
    public ObtainableCard() => Type = ObtainableType.Card;
}

public sealed class ObtainableChest : ObtainableItem
{
    public ObtainableChest() => Type = ObtainableType.Chest;
}

public sealed class ObtainableCoin : ObtainableItem
{
    public Sprite? CoinSprite => ItemCard?.CardSprite;

    public ObtainableCoin() => Type = ObtainableType.Coin;
}

public sealed class ObtainableDiamond : ObtainableItem
{
    public ObtainableDiamond() => Type = ObtainableType.Diamond;
}

/// <summary>The picture of something that has no asset of its own.</summary>
public sealed class DefaultItemCard(AssetReference? picture) : IItemCard
{
    public Sprite? CardSprite => picture?.Find<Sprite>();
}

public static class ObtainableExtensions
{
    /// <summary>All things of a step come with one claim.</summary>
    public static void ObtainMultiple(this List<IObtainable> obtainables, Action<ObtainResponse>? responseCallback) =>
        obtainables.FirstOrDefault()?.Obtain(responseCallback, isOptionalObtain: false);
}
