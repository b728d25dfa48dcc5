/*
 * Lists loot boxes page by page with Get and opens them with Post, all through the account service
 * and with answers given to optional callbacks.
 */
using VelnorHttpService.Velnor.LootBoxService.Dto;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.LootBoxService;

/// <summary>Boxes of the account service.</summary>
public sealed class LootBoxService : PersistentAutoSingleton<LootBoxService>
{
    public void GetAll(
        PagedLootBoxInput input, Action<PagedResultDto<LootBoxDto>>? result = null, OnError? err = null) =>
        this.Get(AccountUrl("LootBoxClient/GetAll"), input, result, err);

    public void Open(OpenLootBoxInput input, Action<List<OpenLootBoxOutput>>? result = null, OnError? err = null) =>
        this.Post(AccountUrl("LootBoxClient/OpenLootBox"), input, result, err);

    /// <summary>
    /// Takes the same input and gives the same kind of answer as Open; only the route tells the two
    /// apart.
    /// </summary>
    public void OpenNow(OpenLootBoxInput input, Action<List<OpenLootBoxOutput>>? result = null, OnError? err = null) =>
        this.Post(AccountUrl("LootBoxClient/OpenNowLootBox"), input, result, err);
}
