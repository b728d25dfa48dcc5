/// <summary>Starts the social network for a scene that is opened without the start-up.</summary>
public sealed class FacebookInitializer : Scenelet
{
    protected override void OnCreated() => FacebookManager.Initialize(isDone =>
        World.Logger.Info($"Facebook Initialization {(isDone ? "Succeded" : "Failed")}"));
}
