/// <summary>Receives the battle's events while it is enabled.</summary>
public abstract class GlobalEventListener : Scenelet
{
    protected override void OnEnabled() { }

    protected override void OnDisabled() => Unregister();

    /// <summary>Stops listening for good, before the object goes.</summary>
    public void Unregister() { }
}
