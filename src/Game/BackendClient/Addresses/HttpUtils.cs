using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using VersionSystem;

namespace VelnorHttpService;

/// <summary>Where each area of the backend is, asked anew for every request, and what requests carry.</summary>
public static partial class HttpUtils
{
    const string
        BaseUrlKey = "VlnHttpBaseUrl", VevovuBaseUrlKey = "VlnHttpVevovuBaseUrl", IdUrlKey = "VlnHttpIdUrl",
        FriendUrlKey = "VlnHttpFriendUrl", TransactionUrlKey = "VlnHttpTransactionUrl", TimeoutKey = "VlnHttpTimeout";

    static VersionSettings.ReleaseCycle Cycle => VersionSettings.Instance.CurrentReleaseCycle ?? new();
    static bool IsInternal => VersionSettings.Instance.CurrentBuildType == ReleaseCycleType.Internal;

    static string Or(this string chosen, string otherwise) => chosen.Length > 0 ? chosen : otherwise;

    /// <summary>The local backend stands in for every area whose address nobody has set.</summary>
    static string OrLocal(this string address) => address.Or(LocalBackend.Current.Address?.Url ?? "");

    static string Preferred(string key) => Preferences.Current.GetString(key);
    static string PreferredInternally(string key) => IsInternal ? Preferred(key) : "";

    public static string BASE_URL_DEFAULT => HttpSettings.Instance.BaseUrl.OrLocal();
    public static string VEVOVU_BASE_URL_DEFAULT => Cycle.VlnVevovuBaseURL.OrLocal();

    public static string BASE_URL
    {
        get => Preferred(BaseUrlKey).Or(BASE_URL_DEFAULT);
        set => Preferences.Current.Set(BaseUrlKey, value.Or(BASE_URL_DEFAULT));
    }

    public static string VEVOVU_BASE_URL
    {
        get => Preferred(VevovuBaseUrlKey).Or(VEVOVU_BASE_URL_DEFAULT);
        set => Preferences.Current.Set(VevovuBaseUrlKey, value.Or(VEVOVU_BASE_URL_DEFAULT));
    }

    public static string ID_URL
    {
        get => PreferredInternally(IdUrlKey).Or(Cycle.VlnIdURL.OrLocal());
        set => Preferences.Current.Set(IdUrlKey, value);
    }

    public static string FRIEND_URL
    {
        get => PreferredInternally(FriendUrlKey).Or(Cycle.FriendApiUrl.OrLocal());
        set => Preferences.Current.Set(FriendUrlKey, value);
    }

    /// <summary>
    /// Only internal builds have a service of their own for transfers; elsewhere that of friends takes them.
    /// </summary>
    public static string TRANSACTION_URL
    {
        get => PreferredInternally(TransactionUrlKey)
            .Or((IsInternal ? Cycle.TransactionServiceUrl : Cycle.FriendApiUrl).OrLocal());
        set => Preferences.Current.Set(TransactionUrlKey, value);
    }

    /// <summary>Where a web socket of the backend is.</summary>
    public static Uri SocketAddress(string path) => new($"ws{VEVOVU_BASE_URL["http".Length..]}{path}");

    public static string VEVOVU_QV_URL => Cycle.VlnQvURL.OrLocal();
    public static string NTF_URL => HttpSettings.Instance.NotificationUrl.OrLocal();
    public static string DATA_URL => HttpSettings.Instance.DataUrl.OrLocal();
    public static string INBOX_URL => HttpSettings.Instance.InboxUrl.OrLocal();
    public static string ANALYSIS_BASE_URL => HttpSettings.Instance.AnalysisUrl.OrLocal();
    public static string GAME_ID => HttpSettings.Instance.GameId.Or(LocalBackend.Current.Address?.GameId ?? "");

    /// <summary>Proves a match server; no player's game has it.</summary>
    public static string SECRET_KEY => (LocalBackend.Current.Address as GameData.BackendKeys)?.SecretKey ?? "";

    /// <summary>How long a request waits in silence, in whole seconds; 0 sets no limit.</summary>
    public static int TIME_OUT
    {
        get => IsInternal && Preferences.Current.GetInt(TimeoutKey) is not 0 and var seconds ? seconds : Cycle.Timeout;
        set => Preferences.Current.Set(TimeoutKey, value);
    }

    public static DeviceType GetDeviceType() =>
        OperatingSystem.IsIOS() ? DeviceType.Ios
        : OperatingSystem.IsAndroid() ? DeviceType.Android
        : DeviceType.Unknown;

    /// <summary>Tells devices apart by what they say of themselves.</summary>
    public static string CreateUniqueHash(Dictionary<string, string> input) =>
        Convert.ToBase64String(SHA1.HashData(Encoding.UTF8.GetBytes(string.Concat(input.Values))));

    /// <summary>
    /// What a record says, as the query of an address. Lists repeat their name; what has no value is left out.
    /// </summary>
    public static string ObjectToQueryStringWidthArray(object? obj)
    {
        if (obj is null) return "";
        var query = new StringBuilder("?");
        foreach (var property in obj.GetType().GetProperties(BindingFlags.Public | BindingFlags.Instance))
        {
            var value = property.GetValue(obj);
            foreach (var item in value is IEnumerable list and not string ? list.Cast<object?>() : [value])
                if (item is not null) query.Append($"{Escaped(property.Name)}={Escaped(item)}&");
        }
        return query.ToString().TrimEnd('&');
    }

    static string Escaped(object value) =>
        Uri.EscapeDataString(Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");
}
