using Engine.Interface;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using VersionSystem;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Which version this is, and which one there is by now if that is another.</summary>
public sealed class VersionUI : Scenelet
{
    Text _textMesh = null!;

    public static Text Build() => Label("", 32, Letters.Light).Named("Version").With(new VersionUI());

    protected override void OnStart()
    {
        _textMesh = Self.Require<Text>();
        StartRoutine(ShowVersion());
    }

    IEnumerator<Wait> ShowVersion()
    {
        yield return Wait.Until(static () => ThirdPartyServiceManager.CurrentServiceInfo is not null);
        var (settings, backend) = (VersionSettings.Instance, ThirdPartyServiceManager.CurrentServiceInfo!);
        var (own, newest) = OperatingSystem.IsIOS() ? (settings.iOSVersion, backend.IosVersion) : (settings.androidVersion, backend.AndroidVersion);
        _textMesh.Value = CommandLine.Current.IsEditor || newest is null || newest == own ? $"v{own}" : $"v{own} ({newest})";
    }
}
