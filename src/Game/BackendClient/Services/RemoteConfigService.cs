/*
 * Asks the account service for one setting by name; the request is a Post although it only reads,
 * and nothing is cached, so each call asks again.
 */
using VelnorHttpService.Velnor.RemoteConfigService.Dto;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.RemoteConfigService;

/// <summary>Settings that the backend holds by name.</summary>
public sealed class RemoteConfigService : PersistentAutoSingleton<RemoteConfigService>
{
    public void GetRemoteConfigByName(
        GetRemoteConfigByNameInput input, Action<RemoteConfigDto>? result = null, OnError? err = null) =>
        this.Post(AccountUrl("RemoteConfigClient/GetRemoteConfigByName"), input, result, err);
}
