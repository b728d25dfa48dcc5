/*
 * Posts the player's push token to the notification service, where one route both creates and
 * updates it; the answer is a plain string.
 */
using VelnorHttpService.Velnor.PushTokenService.Dto;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.PushTokenService;

/// <summary>Where news are pushed to.</summary>
public sealed class PushTokenService : PersistentAutoSingleton<PushTokenService>
{
    public void UpdatePushToken(PushTokenUpdateInput input, Action<string>? result = null, OnError? err = null) =>
        this.Post(NotificationUrl("PushTokenClient/CreateOrUpdate"), input, result, err);
}
