using Engine.Graphics;
using PoolSystem;

namespace Units;

/// <summary>Colours an object by its team: on clients green for the player's own and red for the enemy's.</summary>
public sealed class OwnerColorSetter : EntityBehaviour<IUnitState>
{
    static readonly Color first = "#FFEB04", second = new(0, 0, 1), own = new(0, 1, 0), enemy = new(1, 0, 0);

    protected override void OnAttached() => State.AddCallback(ZarnAssets.UnitState.Team, SetTeamColor);

    public void SetTeamColor()
    {
        if (Architecture.IsServer) SetColorServer();
        else SetColorClient();
    }

    public void SetColorServer() => Paint(State.Team == 2 ? first : second);
    public void SetColorClient() => Paint(State.Team == Architecture.ConnectionID ? own : enemy);

    void Paint(Color color)
    {
        if (Get<MeshRenderer>() is { } renderer) renderer.Material.Color = color;
    }
}

/// <summary>Keeps its object behind and above another one, and turned like it.</summary>
public sealed class FollowOwner : Scenelet
{
    sealed class State
    {
        public FollowOwner? Instance;
    }

    /// <summary>The one that was made last.</summary>
    public static FollowOwner? Instance => World.Current.Slot<State>().Instance.OrNone();

    /// <summary>Along the other's forward and up.</summary>
    public Vector2 offset;
    public SceneObject? FollowTarget;

    protected override void OnCreated() => World.Slot<State>().Instance = this;

    protected override void OnLateUpdate()
    {
        if (!FollowTarget.Exists()) return;
        Self.Position = FollowTarget.Position + FollowTarget.Forward * offset.X + FollowTarget.Up * offset.Y;
        Self.Rotation = Angles.Rotation(Angles.Of(Self.Rotation) with { Y = Angles.Of(FollowTarget.Rotation).Y });
    }
}

/// <summary>A pooled picture that fades some seconds after it has appeared.</summary>
public sealed class FadeObject : Scenelet, IPoolable
{
    public required SpriteRenderer renderer;
    public float delay, fadeOutIn;

    Color _startColor;

    protected override void OnCreated() => _startColor = renderer.Color;

    public void OnGoToPool() { }

    public void OnPoolSpawn()
    {
        renderer.Color = _startColor;
        Delay(delay, FadeOut);
    }

    public void FadeOut() => renderer.FadeSpriteTo(0, fadeOutIn);
}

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

/// <summary>Templates of things that are no entities, by their place in a list that all peers have.</summary>
public sealed class NonEntityPrefabManager : AutoSingleton<NonEntityPrefabManager>
{
    public List<Template> nonEntityPrefabs = [];

    public int GetIndexOfPrefab(string prefabName)
    {
        var index = nonEntityPrefabs.FindIndex(prefab => prefab.Name == prefabName);
        if (index < 0) World.Logger.Error($"Cant find non entity prefab named {prefabName} !");
        return index;
    }

    public Template GetPrefabFromIndex(int index) => nonEntityPrefabs[index];
}
