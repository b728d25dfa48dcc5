using VelnorHttpService.Velnor.Support.Dto;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.SupportService;

/// <summary>Questions and complaints.</summary>
public sealed class SupportService : PersistentAutoSingleton<SupportService>
{
    public void Create(SupportCreateInput input, Action<SupportDto>? result = null, OnError? err = null)
    {
        input.GameId = HttpUtils.GAME_ID;
        this.Post(IdentityUrl("SupportClient/Create"), input, result, err);
    }

    public void Close(CloseSupportInput input, Action<SupportDto>? result = null, OnError? err = null) =>
        this.Post(AccountUrl("SupportClient/CloseSupport"), input, result, err);

    public void GetAllSupportSubjects(Action<GetAllSupportSubjectsOutput>? result = null, OnError? err = null) =>
        this.Get(AccountUrl("SupportClient/GetSupportSubjects"), Nothing, result, err);

    public void GetAll(
        PagedSupportInput input, Action<PagedResultDto<SupportDto>>? result = null, OnError? err = null) =>
        this.Get(AccountUrl("SupportClient/GetAll"), input, result, err);
}
