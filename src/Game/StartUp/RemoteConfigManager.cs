using VelnorHttpService.Velnor.RemoteConfigService;

namespace RemoteConfig;

/// <summary>For makers: asks the backend for the setting "test" and writes the answer down.</summary>
public sealed class RemoteConfigManager : PersistentAutoSingleton<RemoteConfigManager>
{
    protected override void OnStart() => RemoteConfigService.Instance?.GetRemoteConfigByName(new() { name = "test" },
        entry => World.Logger.Info(entry.ExtensionData ?? ""), error => World.Logger.Info(error.Error?.Message ?? ""));
}
