/*
 * Asks the notification service to create a share link; the request carries no input, and the
 * link's data comes through the callback.
 */
using VelnorHttpService.Velnor.ShareLinkService.Dto;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.ShareLinkService;

/// <summary>Links that players share.</summary>
public sealed class ShareLinkService : PersistentAutoSingleton<ShareLinkService>
{
    public void Create(Action<ShareLinkDto>? result = null, OnError? err = null) =>
        this.Post(NotificationUrl("ShareLinkClient/CreateShareLink"), Nothing, result, err);
}
