using System.Globalization;

/// <summary>The language and the country that the device is set to.</summary>
public static class NativeLocale
{
    public const string DefaultLanguageShort = "en";
    public const string DefaultLanguageFull = "en-US";
    public const string DefaultCountryCode = "en";

    public static string GetLanguage() => GetLanguage(false);

    /// <summary>The language, cut to two letters unless it is wanted in full.</summary>
    public static string GetLanguage(bool returnFullLanguage)
    {
        var language = Device.Current.Language.Name.Split('-')[0];
        if (language.Length == 0) return returnFullLanguage ? DefaultLanguageFull : DefaultLanguageShort;
        return (returnFullLanguage ? language : Short(language)).ToLowerInvariant();
    }

    public static string GetCountryCode()
    {
        var locale = Device.Current.Language;
        if (locale.IsNeutralCulture || locale.Name.Length == 0) return DefaultCountryCode;
        return Short(new RegionInfo(locale.Name).TwoLetterISORegionName).ToLowerInvariant();
    }

    static string Short(string code) => code.Length > 2 ? code[..2] : code;
}
