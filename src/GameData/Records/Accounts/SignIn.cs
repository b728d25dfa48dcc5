namespace VelnorHttpService
{
    public enum DeviceType { None, Ios, Android, Windows, Macos, Linux, Unknown }

    /// <summary>What the backend signs into an access token.</summary>
    public sealed class ZidezuVEZOvazuz
    {
        public string? unique_name { get; set; }

        /// <summary>When it ends, in seconds since 1970.</summary>
        public long exp { get; set; }

        /// <summary>The player's id.</summary>
        public long sub { get; set; }

        /// <summary>Who has made it, and for which game.</summary>
        public string? iss { get; set; }
        public string? aud { get; set; }
    }

    /// <summary>Asks for a new access token.</summary>
    public sealed class RefreshTokenInput
    {
        public string? RefreshToken { get; set; }
    }
}

namespace VelnorHttpService.Velnor.AuthService
{
    /// <summary>A device that signs in.</summary>
    public sealed class GeneralAuthDto
    {
        public string? name { get; set; }
        public string? token { get; set; }
        public string? countryCode { get; set; }
        public string? uniqueId { get; set; }
        public string? uniqueHash { get; set; }
        public string? deviceName { get; set; }
        public string? deviceModel { get; set; }
        public DeviceType deviceType { get; set; }
        public string? devKey { get; set; }
        public bool isOverwriteOldData { get; set; }
        public string? deviceId { get; set; }
    }

    /// <summary>The tokens of whoever signed in.</summary>
    public sealed class GuestAuthOutput
    {
        public string? accessToken { get; set; }
        public string? refreshToken { get; set; }
        public string? encryptedAccessToken { get; set; }
        public int expireInSeconds { get; set; }
        public long userId { get; set; }
    }

    public sealed class GuestAuthDto
    {
        public string? uniqueId { get; set; }
        public string? uniqueHash { get; set; }
        public string? deviceName { get; set; }
        public string? deviceModel { get; set; }
        public DeviceType deviceType { get; set; }
        public string? countryCode { get; set; }
        public string? devKey { get; set; }
    }

    public sealed class AppleAuthDto
    {
        public string? name { get; set; }
        public string? token { get; set; }
        public string? countryCode { get; set; }
        public string? uniqueId { get; set; }
        public string? uniqueHash { get; set; }
        public string? deviceName { get; set; }
        public string? deviceModel { get; set; }
        public DeviceType deviceType { get; set; }
        public string? devKey { get; set; }
        public bool isOverwriteOldData { get; set; }
    }

    public sealed class FacebookAuthDto
    {
        public string? token { get; set; }
        public string? countryCode { get; set; }
        public string? uniqueId { get; set; }
        public string? uniqueHash { get; set; }
        public string? deviceName { get; set; }
        public string? deviceModel { get; set; }
        public DeviceType deviceType { get; set; }
        public string? devKey { get; set; }
        public bool isOverwriteOldData { get; set; }
    }
}
