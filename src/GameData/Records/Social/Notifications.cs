/*
 * Describes notifications, the request for a page of them, the change of their flags and the
 * player's push token. These are plain data: the input of a change names one notification by id,
 * and the output answers with flags alone.
 */
namespace VelnorHttpService.Velnor.NotificationService.Dto
{
    /// <summary>
    /// WireFormat writes the number and not the name: Tech is 0, Energy is 3. A new value belongs
    /// at the end, since one in between would shift those after it.
    /// </summary>
    public enum MessageType { Tech, Reward, Announcement, Energy }

    public sealed class NotificationDto
    {
        public string? Id { get; set; }
        public MessageType MessageType { get; set; }
        public string? Title { get; set; }
        public string? Description { get; set; }
        public string? ImageUrl { get; set; }
        public bool IsRead { get; set; }
        public bool IsClaimed { get; set; }
        public string? SubTitle { get; set; }
        public string? From { get; set; }

        /// <summary>Rewards, separated by commas.</summary>
        public string? Reward { get; set; }
        public DateTime CreationTime { get; set; }
    }

    public sealed class PagedNotificationInput : PagedFilterRequestDto
    {
        public string? keyword { get; set; }
        public bool? isActive { get; set; }
    }

    /// <summary>What the player did with it. Flags without a value change nothing.</summary>
    public sealed class UpdateNotificationStatusInput
    {
        public string? id { get; set; }
        public bool? isRead { get; set; }
        public bool? isClaimed { get; set; }
        public bool? isDelete { get; set; }
    }

    /// <summary>
    /// It has no id, so the caller must remember which notification it asked about.
    /// </summary>
    public sealed class UpdateNotificationStatusOutput
    {
        public bool? isRead { get; set; }
        public bool? isClaimed { get; set; }
        public bool? isDelete { get; set; }
    }
}

namespace VelnorHttpService.Velnor.PushTokenService.Dto
{
    public sealed class PushTokenUpdateInput
    {
        public string? token { get; set; }
    }
}
