/// <summary>For developers: tells at which quality an object is shown.</summary>
public sealed class DebugScript : Scenelet
{
    protected override void OnStart() =>
        Log.Info($"Model: {Name} -- Current Quality: {QualityManager.Instance.CurrentQuality}");
}
