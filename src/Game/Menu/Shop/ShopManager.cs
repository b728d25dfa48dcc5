using System.Text.Json;
using DataManagement;
using PopupSystem;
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
    Task delivering = Task.CompletedTask;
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

    /// <summary>A player's order without an answer yet. He finds it again after a crash, and after others have played here.</summary>
    static VerifyOrderInput? UnfinishedOf(string player) =>
        ProtectedStorage.Current[$"{UnfinishedKey}/{player}"] is { } text ? JsonSerializer.Deserialize<VerifyOrderInput>(text) : null;

    static void Keep(string player, VerifyOrderInput? order) =>
        ProtectedStorage.Current[$"{UnfinishedKey}/{player}"] = order is null ? null : JsonSerializer.Serialize(order);

    public override ServiceFailProtocol GetServiceFailProtocol() => ServiceFailProtocol.BlockGame;

    public override void StartService()
    {
        Instance = this;
        ordering = null; // it was somebody else's
        DataHandler.Instance.RequestGetShopItems(products =>
        {
            LoadShopItems(products);
            delivering = Refusal.Of(DeliverPaid);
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
        var (player, asker) = (HttpUtils.PlayerKey, PopupManager.Instance?.Front);
        await delivering;
        var order = UnfinishedOf(player);
        if (order?.ProductId != product.Id)
        {
            if (order?.Receipt is not null) await Finish(player, order); // there is room for one
            var hasGone = asker is { IsOpen: false }; // who waits no longer isn't asked for money
            var receipt = product.CurrencyType == ItemType.Iap && !hasGone ? await Store(product) : null;
            if (receipt is null && product.CurrencyType == ItemType.Iap) return false;
            Keep(player, order = new() { ProductId = product.Id, OrderId = receipt is null ? Guid.NewGuid() : Ids.Of(receipt), Receipt = receipt });
        }
        await Finish(player, order!);
        return true;
    }

    /// <summary>
    /// What was paid for is delivered, whatever came between: the order that was under way, and payments of which only the
    /// backend has heard. A wish that costs only gems is forgotten, for nobody knows any more whether it came true.
    /// </summary>
    async Task DeliverPaid()
    {
        var player = HttpUtils.PlayerKey;
        if (ProtectedStorage.Current[UnfinishedKey] is { } older)
        {
            ProtectedStorage.Current[$"{UnfinishedKey}/{player}"] ??= older;
            ProtectedStorage.Current[UnfinishedKey] = null;
        }
        if (UnfinishedOf(player) is { Receipt: not null } order) await Refusal.Of(() => Finish(player, order));
        else Keep(player, null);
        foreach (var paid in (await Ask.UntilAnswered(DataHandler.Instance.RequestPaid)).OrRefuse())
            await Refusal.Of(() => Finish(player, new() { ProductId = paid.ProductId, OrderId = Ids.Of(paid.Receipt!), Receipt = paid.Receipt }));
    }

    async Task Finish(string player, VerifyOrderInput input)
    {
        if (_products.Find(product => product.Id == input.ProductId) is not { } product) return;
        if (HttpUtils.PlayerKey != player) throw new Refusal(null); // it waits until he is back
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
        Keep(player, null);
        if (HttpUtils.PlayerKey != player) return; // he has it; who plays now need not hear of it
        Purchases.Add(product);
        InventoryManager.Instance?.UpdateInventory();
        AnalyticManager.ButtonClickEvent.GeneralPurchase();
        if (input.Receipt is not null)
            AnalyticManager.Instance.HandleRevenueEvent(product.Price, "USD", $"{input.OrderId}", product.Name!);
        OnBoughtItem?.Invoke(product, order);

        void Fail(string reason)
        {
            Keep(player, null);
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
