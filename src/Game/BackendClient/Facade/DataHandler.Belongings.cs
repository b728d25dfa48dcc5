using VelnorHttpService.Velnor.CardService;
using VelnorHttpService.Velnor.CardService.Dto;
using VelnorHttpService.Velnor.InventoryService;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace DataManagement;

/// <summary>What the player owns, buys and is given.</summary>
public sealed partial class DataHandler
{
    static InventoryService Inventory => InventoryService.Instance;

    /// <summary>Coins and gems. Cards have a request of their own, chests stand in the player's state.</summary>
    public Task<HttpResultDto<GetAllInventoryOutput>> RequestInventoryData() =>
        Inventory.GetAllAsync(new() { ItemTypes = [(int)ItemType.Gem, (int)ItemType.Coin], MaxResultCount = 100 });

    public Task<HttpResultDto<List<InventoryDto>>> RequestInventoryCardData() => Inventory.GetCardsAsync();

    public Task<HttpResultDto<InventoryDto>> RequestCardUpgrade(InventoryDto card) =>
        Inventory.UpgradeCardAsync(new() { CardId = card.CardId, Level = card.Level + 1 });

    public void RequestAllCardsData(Action<List<CardDto>>? result, OnError? error = null) =>
        CardService.Instance.GetAllCards(result, Logged("Request All Cards Data Error: ", error));

    public Task<HttpResultDto<InventoryDto>> OpenChestRequest(OpenChestRequestInput input) =>
        Inventory.OpenChestRequestAsync(input);

    public Task<HttpResultDto<ClaimChestItemOutput>> OpenChestNow(OpenChestRequestInput input) =>
        Inventory.OpenChestNowAsync(input);

    public void ClaimChestItem(
        ClaimChestItemInput input, Action<ClaimChestItemOutput>? result, OnError? error = null) =>
        Inventory.ClaimChestItem(input, result, error);

    public void RequestGetShopItems(Action<List<VelnorHttpService.ProductDto>>? result, OnError? error = null) =>
        ShopService.Instance.GetAllProducts(result, Logged("Request Shop Items Error: ", error));

    /// <summary>Pays with real money, as far as that goes here. The receipt goes with the order.</summary>
    public Task<HttpResultDto<PayOutput>> RequestPay(PayInput input) => ShopService.Instance.PayAsync(input);

    /// <summary>What the player has paid for and not got yet.</summary>
    public Task<HttpResultDto<List<PaidDto>>> RequestPaid() => ShopService.Instance.GetPaidAsync();

    public void RequestVerifyOrder(
        VerifyOrderInput input, Action<OrderDto>? orderSucces, Action? orderFailed, Action? orderCompleted) =>
        Order(ShopService.Instance.VerifyOrder, input, orderSucces, orderFailed, orderCompleted);

    public void RequestVerifyOfferOrder(
        VerifyOrderInput input, Action<OrderDto>? orderSucces, Action? orderFailed, Action? orderCompleted) =>
        Order(ShopService.Instance.VerifyOrderForOffer, input, orderSucces, orderFailed, orderCompleted);

    public void RequestVerifyBattlePassOrder(
        VerifyOrderInput input, Action<OrderDto>? orderSucces, Action? orderFailed, Action? orderCompleted) =>
        Order(ShopService.Instance.VerifyOrderForBattlePass, input, orderSucces, orderFailed, orderCompleted);

    /// <param name="orderCompleted">The order is on its way.</param>
    static void Order(
        Action<VerifyOrderInput, Action<OrderDto>?, OnError?> ask, VerifyOrderInput input,
        Action<OrderDto>? orderSucces, Action? orderFailed, Action? orderCompleted)
    {
        ask(input, order =>
        {
            if (order.IsSuccess) orderSucces?.Invoke(order);
            if (order.ResponseStatus != ResponseStatus.Success) orderFailed?.Invoke();
        }, _ => orderFailed?.Invoke());
        orderCompleted?.Invoke();
    }

    public Task RequestPass(VevovuPassType type, Action<VevovuPassDto>? result, OnError? error = null) =>
        VevovuPassService.Instance.GetActivePassByType(type, result, error);

    public void RequestObtainPassReward(
        ObtainRewardInput input, Action<VevovuPassDto>? result, OnError? error = null) =>
        VevovuPassService.Instance.ObtainReward(input, result, error);

    public void RequestDailyRewards(Action<ClaimRewardDto>? result, OnError? error = null) =>
        DailyRewardService.Instance?.ClaimRewards(result, error);

    public Task RequestGetRewardStreakStatus(Action<DailyRewardUserDto>? result, OnError? error = null) =>
        DailyRewardService.Instance?.GetRewardStreakStatus(result, error) ?? Task.CompletedTask;

    public Task RequestGetAllDailyRewards(Action<List<DailyRewardDto>>? result, OnError? error = null) =>
        DailyRewardService.Instance?.GetAllRewards(result, error) ?? Task.CompletedTask;
}
