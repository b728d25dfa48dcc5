/// <summary>Asks the backend for the settings once more, wherever a scene has it.</summary>
public sealed class OnlineConfigManagerCallbackProvider : Scenelet
{
    OnlineConfigManager _instance = null!;

    protected override void OnCreated()
    {
        _instance = OnlineConfigManager.Instance;
        _instance.Init();
    }
}
