using VelnorHttpService.Velnor.InventoryService;

namespace VelnorHttpService;

public enum ResponseStatus { Success, InSufficientBalanceError, PaymentError, AnotherError, AlreadyTaken }

public sealed class VerifyOrderInput
{
    /// <summary>The product's <see cref="ProductDto.Id"/>.</summary>
    public string? ProductId { get; set; }

    /// <summary>The order's own name, made by whoever orders: the same order sent twice buys once.</summary>
    public Guid? OrderId { get; set; }

    /// <summary>Proof that the store was paid: for what costs real money, and good for one order.</summary>
    public string? Receipt { get; set; }
}

public sealed class OrderDto
{
    public bool IsSuccess { get; set; }
    public ResponseStatus ResponseStatus { get; set; }

    /// <summary>What a chest held. Empty for anything else, or it would be shown as a chest.</summary>
    public List<ObtainableItem> ObtainedItems { get; set; } = [];

    /// <summary>The premium row of the pass is the player's now.</summary>
    public bool? IsPremium { get; set; }
}

/// <summary>Asks the payment stand-in to take the money for a product.</summary>
public sealed class PayInput
{
    public string? ProductId { get; set; }
}

public sealed class PayOutput
{
    public string? Receipt { get; set; }
}

/// <summary>A payment that no order has used yet.</summary>
public sealed class PaidDto
{
    public string? ProductId { get; set; }
    public string? Receipt { get; set; }
}
