using VersionSystem;

namespace UI.DataTypes
{
    /// <summary>A device of the makers.</summary>
    public sealed record IDFA(string Name, string Id);
}

/// <summary>Knows the makers' own devices, by the id that advertisers would tell them apart by: here it is the profile's.</summary>
public sealed class IDFAManager : ScriptableSingleton<IDFAManager>
{
    public List<UI.DataTypes.IDFA> DefaultIDFAList = [];

    public List<UI.DataTypes.IDFA> IDFAList => DefaultIDFAList;

    public bool IsIDFA => VersionSettings.Instance.CurrentBuildType == ReleaseCycleType.Internal
        || IDFAList.Exists(static device => device.Id.Equals(Device.Current.UniqueId, StringComparison.OrdinalIgnoreCase));
}
