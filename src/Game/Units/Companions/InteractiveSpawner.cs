namespace Units;

/// <summary>Makes an entity where it stands, once the scene has been loaded.</summary>
public sealed class InteractiveSpawner : GlobalEventListener
{
    /// <summary>The id of the template.</summary>
    public int prefabEntity;

    protected override void OnStart()
    {
        foreach (var child in Self.Children) child.Active = false;
    }

    protected override void OnSceneLoadLocalDone(string scene)
    {
        if (Architecture.IsServer) Network.Current.Entities.Instantiate(prefabEntity, Self.Position);
    }
}
