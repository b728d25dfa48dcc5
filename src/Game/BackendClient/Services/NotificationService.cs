/*
 * Fetches the player's notifications page by page and updates their status, each through one
 * NotificationClient route. Both methods only forward input and callbacks, so a list already
 * fetched does not change when a status does.
 */
using VelnorHttpService.Velnor.NotificationService.Dto;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.NotificationService;

/// <summary>News for the player.</summary>
public sealed class NotificationService : PersistentAutoSingleton<NotificationService>
{
    public void GetAll(
        PagedNotificationInput input, Action<PagedResultDto<NotificationDto>>? result = null, OnError? err = null) =>
        this.Get(NotificationUrl("NotificationClient/GetAll"), input, result, err);

    public void UpdateNotificationStatus(
        UpdateNotificationStatusInput input, Action<UpdateNotificationStatusOutput>? result = null,
        OnError? err = null) =>
        this.Post(NotificationUrl("NotificationClient/UpdateNotificationStatus"), input, result, err);
}
