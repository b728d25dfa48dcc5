/*
 * Carries requests for energy between friends, and share links as a bare token. The asking input
 * names the friend by Facebook id alone, while AskFriendDto also holds toUserId, the friend's
 * numeric user id.
 */
namespace VelnorHttpService.Velnor.AskFriendService.Dto
{
    public sealed class AskFriendEnergyInput
    {
        public string? title { get; set; }
        public string? description { get; set; }
        public string? toUserFacebookId { get; set; }
    }

    public sealed class EarnFriendEnergyInput
    {
        public Guid id { get; set; }
    }

    /// <summary>A player has asked a friend for energy.</summary>
    public sealed class AskFriendDto
    {
        public int tenantId { get; set; }
        public long userId { get; set; }
        public string? title { get; set; }
        public string? description { get; set; }
        public long toUserId { get; set; }
        public string? toUserFacebookId { get; set; }
        /// <summary>
        /// Null is a third state beside true and false, so test it with == true.
        /// </summary>
        public bool? isActive { get; set; }
    }
}

namespace VelnorHttpService.Velnor.ShareLinkService.Dto
{
    public sealed class ShareLinkDto
    {
        public string? Token { get; set; }
    }
}
