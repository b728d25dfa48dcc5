/*
 * Reads and changes what a player owns by way of the game backend: cards, chests, coins and gems.
 * Each method forwards its input to one route and keeps no copy, so the reply is the only news of
 * the new state. Where an operation has both a callback form and an Async form, the two name the
 * same route and must be changed together. A chest is started with OpenChestRequest, then either
 * paid for with OpenChestNow or collected with ClaimChestItem.
 */
using VelnorHttpService.Velnor.InventoryService.Dto;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.InventoryService;

/// <summary>What the player owns.</summary>
public sealed class InventoryService : PersistentAutoSingleton<InventoryService>
{
    public void GetAll(
        GetAllInventorysInput input, Action<GetAllInventoryOutput>? result = null, OnError? err = null) =>
        this.Get(GameUrl("InventoryClient/GetAll"), input, result, err);

    public Task<HttpResultDto<GetAllInventoryOutput>> GetAllAsync(GetAllInventorysInput input) =>
        HttpService.GetAsync<GetAllInventoryOutput>(GameUrl("InventoryClient/GetAll"), input);

    /// <summary>
    /// Has no input, unlike GetAll, and replies with a plain list instead of a
    /// GetAllInventoryOutput.
    /// </summary>
    public void GetCards(Action<List<InventoryDto>>? result = null, OnError? err = null) =>
        this.Get(GameUrl("InventoryClient/GetCards"), Nothing, result, err);

    public Task<HttpResultDto<List<InventoryDto>>> GetCardsAsync() =>
        HttpService.GetAsync<List<InventoryDto>>(GameUrl("InventoryClient/GetCards"), Nothing);

    /// <summary>
    /// The reply is a single InventoryDto, not the whole inventory, so a caller that shows a list
    /// has to merge it in.
    /// </summary>
    public void UpgradeCard(UpgradeCardInput input, Action<InventoryDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("InventoryClient/UpgradeCard"), input, result, err);

    public Task<HttpResultDto<InventoryDto>> UpgradeCardAsync(UpgradeCardInput input) =>
        HttpService.PostAsync<InventoryDto>(GameUrl("InventoryClient/UpgradeCard"), input);

    /// <summary>Starts the time that a chest takes.</summary>
    public void OpenChestRequest(
        OpenChestRequestInput input, Action<InventoryDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("InventoryClient/OpenChestRequest"), input, result, err);

    /// <summary>
    /// Replies with an InventoryDto and no contents; those come from OpenChestNowAsync or
    /// ClaimChestItemAsync.
    /// </summary>
    public Task<HttpResultDto<InventoryDto>> OpenChestRequestAsync(OpenChestRequestInput input) =>
        HttpService.PostAsync<InventoryDto>(GameUrl("InventoryClient/OpenChestRequest"), input);

    /// <summary>Pays gems for the rest of the time.</summary>
    public void OpenChestNow(
        OpenChestRequestInput input, Action<ClaimChestItemOutput>? result = null, OnError? err = null) =>
        this.Post(GameUrl("InventoryClient/OpenChestNow"), input, result, err);

    /// <summary>
    /// Takes the same input type as OpenChestRequestAsync but replies with a ClaimChestItemOutput,
    /// so a caller can handle it just like a claim.
    /// </summary>
    public Task<HttpResultDto<ClaimChestItemOutput>> OpenChestNowAsync(OpenChestRequestInput input) =>
        HttpService.PostAsync<ClaimChestItemOutput>(GameUrl("InventoryClient/OpenChestNow"), input);

    public void ClaimChestItem(
        ClaimChestItemInput input, Action<ClaimChestItemOutput>? result = null, OnError? err = null) =>
        this.Post(GameUrl("InventoryClient/ClaimChestItem"), input, result, err);

    public Task<HttpResultDto<ClaimChestItemOutput>> ClaimChestItemAsync(ClaimChestItemInput input) =>
        HttpService.PostAsync<ClaimChestItemOutput>(GameUrl("InventoryClient/ClaimChestItem"), input);

    /// <summary>
    /// Names the player in its input and uses the Inventory route, not the InventoryClient one that
    /// the methods above share.
    /// </summary>
    public void GetUserInventoryById(
        GetUserInventoryByIdInput input, Action<List<InventoryDto>>? result = null, OnError? err = null) =>
        this.Get(GameUrl("Inventory/GetUserInventoryById"), input, result, err);

    /// <summary>For match servers.</summary>
    public Task<HttpResultDto<List<InventoryDto>>> GetUserInventoryByIdAsync(GetUserInventoryByIdInput input) =>
        GameServerHttpService.GetAsync<List<InventoryDto>>(GameUrl("Inventory/GetUserInventoryById"), input);

    /// <summary>
    /// This and the two methods below have callback forms only. Their routes end in V2 though their
    /// names don't, which matters when searching for a route.
    /// </summary>
    public void AddChestToUserInventory(
        AddChestToUserInventoryInput input, Action<InventoryDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("Inventory/AddChestToUserInventoryV2"), input, result, err);

    public void AddCoinToUserInventory(
        AddCoinToUserInventoryInput input, Action<InventoryDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("Inventory/AddCoinToUserInventoryV2"), input, result, err);

    public void AddGemToUserInventory(
        AddGemToUserInventoryInput input, Action<InventoryDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("Inventory/AddGemToUserInventoryV2"), input, result, err);
}
