namespace VelnorHttpService
{
    /// <summary>The services whose accounts players can link.</summary>
    public enum IdentityProvider { Apple, Google }

    /// <summary>Asks for a proof in the place of such a service, in development.</summary>
    public sealed record ProveAccountInput(IdentityProvider Provider, string Account);

    /// <summary>Apple's proof of who the player is.</summary>
    public sealed class AppleModel
    {
        public string? Token { get; set; }
    }

    /// <summary>Google's proof of who the player is.</summary>
    public sealed class GoogleModel
    {
        public string? Token { get; set; }
    }

    /// <summary>Stands for an Apple account in development.</summary>
    public sealed class FakeAppleModel
    {
        public string? FakeAppleId { get; set; }
    }

    /// <summary>The player that an Apple or Google account belongs to.</summary>
    public sealed class UserDto
    {
        public long UserId { get; set; }
        public string? UserName { get; set; }
        public string? Name { get; set; }
        public string? Surname { get; set; }
        public string? EmailAddress { get; set; }
        public string? AppleId { get; set; }
        public bool IsActive { get; set; }
        public string? FullName { get; set; }
        public DateTime? LastLoginTime { get; set; }
        public DateTime CreationTime { get; set; }
        public string[] RoleNames { get; set; } = [];
        public int TrophyScore { get; set; }
        public ArenaType ArenaType { get; set; }
        public string? ArenaId { get; set; }
    }

    public sealed class AuthenticateResultModel
    {
        public string? AccessToken { get; set; }
        public string? RefreshToken { get; set; }
        public string? EncryptedAccessToken { get; set; }
        public int ExpireInSeconds { get; set; }
        public long UserId { get; set; }
    }
}

namespace VelnorHttpService.Velnor.AuthService
{
    public enum SocialLoginType { Facebook, Apple, Googlee }

    public sealed class CheckSocialDataInput
    {
        public string? token { get; set; }
        public SocialLoginType socialLoginType { get; set; }
    }

    public sealed class CheckSocialDataOutput
    {
        public bool isDataAvaliable { get; set; }
        public string? socialUserName { get; set; }
        public string? state { get; set; }
    }
}
