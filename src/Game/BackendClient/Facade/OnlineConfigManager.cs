using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using DataManagement;
using DataManagement.DataTransferObjects;

/// <summary>The general part of the configuration that was fetched last.</summary>
public sealed class RemoteGeneralData : Saveable<RemoteGeneralData>
{
    public GeneralData? GeneralData;
}

/// <summary>The numbers of a unit, by its name, in the configuration that was fetched last.</summary>
public sealed class RemoteUnitStatData : SaveableWithKey<RemoteUnitStatData>
{
    public StatDefinition? StatConfig;
}

/// <summary>Keeps the numbers of the game as the facade tells them, whenever they are not those that the build brought along.</summary>
public sealed class OnlineConfigManager : ScriptableSingleton<OnlineConfigManager>
{
    public DataManagement.DataTransferObjects.RemoteConfig? statConfig;
    public bool useDefaultConfigOnly;

    /// <summary>A configuration has been fetched and kept since the start.</summary>
    public bool FetchCompleted { get; private set; }

    public static void FetchOnlineConfig()
    {
        if (!CommandLine.Current.IsDedicatedServer) _ = CheckRemoteStatsAndDownload();
    }

    public void Init() => _ = CheckRemoteStatsAndDownload();

    public static async Task CheckRemoteStatsAndDownload()
    {
        var isSame = true;
        await CompareMD5ChecksumAsync(result => isSame = result);
        if (!isSame) _ = DataHandler.Instance.RequestRemoteConfig(Instance.OnFetchSuccess);
    }

    public static async Task CompareMD5ChecksumAsync(Action<bool> callback)
    {
        var (local, reported) = ("", "");
        await GetCurrentStatFileMD5(text => local = text);
        await DataHandler.Instance.RequestRemoteConfigMD5(text => reported = text);
        callback(local.Equals(reported, StringComparison.OrdinalIgnoreCase)); // each writes its digits in its own way
    }

    public static Task GetCurrentStatFileMD5(Action<string> md5Callback)
    {
        var text = JsonSerializer.Serialize(BuiltInTexts.Configuration(GameTables.Current), WireFormat.Options);
        md5Callback(Convert.ToHexString(MD5.HashData(Encoding.ASCII.GetBytes(text))));
        return Task.CompletedTask;
    }

    public void OnFetchSuccess(DataManagement.DataTransferObjects.RemoteConfig result)
    {
        RemoteGeneralData.Data.GeneralData = result.generalData;
        RemoteGeneralData.Data.Save();
        foreach (var unit in result.unitStats.Where(static unit => unit.unitName is not null))
        {
            RemoteUnitStatData.Data(unit.unitName!).StatConfig = unit.statDefinitions;
            RemoteUnitStatData.Save(unit.unitName!);
        }
        FetchCompleted = true;
    }

    public void OnFetchFail() { }
}
