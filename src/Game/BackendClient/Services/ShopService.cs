using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService;

/// <summary>What is for sale, and orders of it.</summary>
public sealed class ShopService : PersistentAutoSingleton<ShopService>
{
    public void GetAllProducts(Action<List<ProductDto>>? result = null, OnError? err = null) =>
        this.Get(GameUrl("ProductClient/GetAllProducts"), Nothing, result, err);

    public Task<HttpResultDto<GetAllProductOutput>> GetAllProductsAsync(GetAllProductInput input) =>
        HttpService.GetAsync<GetAllProductOutput>(GameUrl("ProductClient/GetAll"), input);

    public Task<HttpResultDto<PayOutput>> PayAsync(PayInput input) =>
        HttpService.PostAsync<PayOutput>(GameUrl("PaymentClient/Pay"), input);

    public Task<HttpResultDto<List<PaidDto>>> GetPaidAsync() => HttpService.GetAsync<List<PaidDto>>(GameUrl("PaymentClient/GetPaid"), Nothing);

    public void VerifyOrder(VerifyOrderInput input, Action<OrderDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("OrderClient/VerifyOrder"), input, result, err);

    public void VerifyOrderForOffer(VerifyOrderInput input, Action<OrderDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("OrderClient/VerifyOrderForOffer"), input, result, err);

    public void VerifyOrderForBattlePass(
        VerifyOrderInput input, Action<OrderDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("OrderClient/VerifyOrderForBattlePass"), input, result, err);
}
