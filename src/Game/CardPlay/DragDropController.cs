using Engine.Navigation;
using Engine.Physics;

namespace GameCore.Multiplayer;

/// <summary>
/// A template's moving parts are switched off, so that its copy can show where a card will land. This switches them on
/// in a unit that is really there.
/// </summary>
public sealed class DragDropController : Scenelet
{
    public List<Scenelet> monosToEnable = [];
    public List<SceneObject> figurelsToEnable = [];
    public NavigationAgent? agent;
    public Collider? coll;

    public event Action? OnExitDragStateServer, OnDragStateExitClient;

    public void ExitDragStateServer()
    {
        foreach (var component in monosToEnable) component.Enabled = true;
        foreach (var node in figurelsToEnable) node.Active = true;
        if (coll.Exists()) coll.Enabled = true;
        if (agent.Exists()) agent.Enabled = true;
        OnExitDragStateServer?.Invoke();
    }

    public void ExitDragStateClient()
    {
        foreach (var node in figurelsToEnable) node.Active = true;
        OnDragStateExitClient?.Invoke();
        Get<IAnimationController>()?.OnSpawn();
    }
}
