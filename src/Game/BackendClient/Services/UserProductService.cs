using VelnorHttpService.Velnor.UserProductService.Dto;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.UserProductService;

/// <summary>Products that the player has bought or can buy.</summary>
public sealed class UserProductService : PersistentAutoSingleton<UserProductService>
{
    public void GetAllProducts(Action<List<GetAllUserProductOutput>>? result = null, OnError? err = null) =>
        this.Get(AccountUrl("UserProductClient/GetAllProducts"), Nothing, result, err);

    public void GetAvailableProducts(Action<List<GetAvailableProductsOutput>>? result = null, OnError? err = null) =>
        this.Get(AccountUrl("ProductClient/GetAvailableProducts"), Nothing, result, err);
}
