using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService;

/// <summary>The trophy road.</summary>
public sealed class TrophyService : PersistentAutoSingleton<TrophyService>
{
    public void GetTrophies(Action<List<TrophyDto>>? result = null, OnError? err = null) =>
        this.Get(GameUrl("TrophyClient/GetTrophies"), Nothing, result, err);

    public Task<HttpResultDto<List<TrophyDto>>> GetTrophiesAsync() =>
        HttpService.GetAsync<List<TrophyDto>>(GameUrl("TrophyClient/GetTrophies"), Nothing);

    public void ObtainTrophy(ObtainTrophyInput input, Action<ObtainResponseDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("TrophyClient/ObtainTrophy"), input, result, err);
}
