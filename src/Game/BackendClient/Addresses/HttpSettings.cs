namespace VelnorHttpService;

/// <summary>
/// Where the areas of the backend are that no release cycle names. An empty one is at the backend that this game has
/// found or started: see <see cref="LocalBackend"/>.
/// </summary>
public sealed class HttpSettings : ScriptableSingleton<HttpSettings>
{
    public string BaseUrl = "", NotificationUrl = "", DataUrl = "", InboxUrl = "", AnalysisUrl = "", GameId = "";
}
