using System.Text.Json;
using DataManagement;
using ThirdPartyServiceSystem;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace _Scripts.ShopSystem;

/// <summary>
/// Knows what is for sale, and buys it: one thing at a time. An order has a name, so the same wish buys once, however
/// often it has to be sent.
/// </summary>
public sealed class ShopManager : AThirdPartyServiceController
{
    sealed class State
    {
        public ShopManager? Instance;
    }

    const string UnfinishedKey = "order";

    List<ProductDto> _products = [];
    Task<bool>? ordering;
    string? ordered;

    public static ShopManager? Instance
    {
        get => World.Current.Slot<State>().Instance.OrNone();
        set => World.Current.Slot<State>().Instance = value;
    }

    /// <summary>Something is the player's now. Chests tell what was in them.</summary>
    public event Action<ProductDto, OrderDto>? OnBoughtItem;

    /// <summary>Asks the player for money. The receipt is the proof that he has paid; none when he would rather not.</summary>
    public Func<ProductDto, Task<string?>> Store { get; set; } = PaymentPopup.Ask;

    /// <summary>An order without an answer yet. Who has paid for it finds it again after a crash.</summary>
    VerifyOrderInput? Unfinished
    {
        get => ProtectedStorage.Current[UnfinishedKey] is { } text ? JsonSerializer.Deserialize<VerifyOrderInput>(text) : null;
        set => ProtectedStorage.Current[UnfinishedKey] = value is null ? null : JsonSerializer.Serialize(value);
    }

    public override ServiceFailProtocol GetServiceFailProtocol() => ServiceFailProtocol.BlockGame;

    public override void StartService()
    {
        Instance = this;
        DataHandler.Instance.RequestGetShopItems(products =>
        {
            LoadShopItems(products);
            _ = FinishPaid();
        }, _ => CurrentServiceState = ServiceState.Failed);
    }

    public override void OnServiceFail(string serviceError) => Log.Info($"ShopManager Service Fail: {serviceError}");
    public override void OnServiceConnect() => Log.Info("ShopManager Service Connect");

    /// <summary>Packs of the same thing go from the smallest up.</summary>
    public void LoadShopItems(IEnumerable<ProductDto> products)
    {
        _products = [.. products.OrderBy(static product => product.Amount ?? -1)];
        CurrentServiceState = ServiceState.Connected;
        MainPanel.IsIAPInit.TrySetResult(true);
    }

    public IReadOnlyList<ProductDto> GetShopItems() => _products;

    public ProductDto? Find(string name) => _products.Find(product => product.Name == name);

    /// <summary>Ends when the thing is the player's; false when he has changed his mind before he paid.</summary>
    /// <exception cref="Refusal">It can't be had, or no answer has come.</exception>
    public Task<bool> Order(ProductDto product)
    {
        if (ordering is { IsCompleted: false })
            return ordered == product.Id ? ordering : Task.FromException<bool>(new Refusal(ErrorCode.TooMany));
        ordered = product.Id;
        return ordering = Place(product);
    }

    async Task<bool> Place(ProductDto product)
    {
        if (Unfinished?.ProductId != product.Id)
        {
            await FinishPaid();
            var receipt = product.CurrencyType == ItemType.Iap ? await Store(product) : null;
            if (receipt is null && product.CurrencyType == ItemType.Iap) return false;
            Unfinished = new() { ProductId = product.Id, OrderId = Guid.NewGuid(), Receipt = receipt };
        }
        await Finish(Unfinished!, product);
        return true;
    }

    /// <summary>What was paid for is delivered, whatever came between. A wish that costs only gems can be made again.</summary>
    async Task FinishPaid()
    {
        if (Unfinished is not { Receipt: not null } order) return;
        if (_products.Find(product => product.Id == order.ProductId) is { } product)
            _ = await Refusal.Of(() => Finish(order, product));
    }

    async Task Finish(VerifyOrderInput input, ProductDto product)
    {
        OrderDto order;
        try
        {
            order = await Ask.For<OrderDto>((done, failed) => Send(product)(input, done, failed));
        }
        catch (Refusal refusal) when (refusal.Code is null)
        {
            throw; // it may have been bought: the next try is the same order
        }
        catch (Refusal refusal)
        {
            Fail($"{refusal.Code}");
            throw;
        }
        if (!order.IsSuccess)
        {
            Fail($"{order.ResponseStatus}");
            if (order.ResponseStatus == ResponseStatus.AlreadyTaken) Purchases.SoldOut(product);
            throw new Refusal(Reason(order.ResponseStatus, product.CurrencyType));
        }
        Unfinished = null;
        Purchases.Add(product);
        InventoryManager.Instance?.UpdateInventory();
        AnalyticManager.ButtonClickEvent.GeneralPurchase();
        if (input.Receipt is not null)
            AnalyticManager.Instance.HandleRevenueEvent(product.Price, "USD", $"{input.OrderId}", product.Name!);
        OnBoughtItem?.Invoke(product, order);

        void Fail(string reason)
        {
            Unfinished = null;
            AnalyticManager.Instance.HandlePurchaseFailEvent(product.Name!, reason);
        }
    }

    static Action<VerifyOrderInput, Action<OrderDto>?, OnError?> Send(ProductDto product) => product switch
    {
        { ItemType: ItemType.BattlePass } => ShopService.Instance.VerifyOrderForBattlePass,
        { OfferTemplateId: not null } => ShopService.Instance.VerifyOrderForOffer,
        _ => ShopService.Instance.VerifyOrder,
    };

    static ErrorCode Reason(ResponseStatus status, ItemType currency) => status switch
    {
        ResponseStatus.InSufficientBalanceError => currency == ItemType.Coin ? ErrorCode.NotEnoughCoins : ErrorCode.NotEnoughGems,
        ResponseStatus.AlreadyTaken => ErrorCode.AlreadyTaken,
        ResponseStatus.AnotherError => ErrorCode.Unknown, // the offer is over
        _ => ErrorCode.Failed,
    };
}
