using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// A component of a scene object. Override the hooks that it needs; a hook that is not overridden costs nothing.
/// Order: created, enabled, start (before the first step, once the creating code has run on), fixed step, update,
/// late update, disabled, destroyed.
/// </summary>
public abstract partial class Scenelet : Destroyable, IScenePart, ITweenable
{
    SceneObject? self;
    bool enabled = true;

    /// <summary>The scene object that carries this component.</summary>
    public SceneObject Self => self ?? throw new InvalidOperationException($"{GetType().Name} is on no scene object.");

    internal bool IsPlaced => self is not null;

    SceneObject IScenePart.Carrier => self ?? new SceneObject(GetType().Name) { this };
    bool IScenePart.HasCarrier => IsPlaced;
    void IScenePart.JoinTo(SceneObject owner) => owner.Add(this);

    public World World => Self.World;

    public override string Name
    {
        get => self?.Name ?? "";
        set => Self.Name = value;
    }

    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            Refresh();
        }
    }

    /// <summary>Enabled, on an object that is active together with all its parents.</summary>
    public bool IsActive => state == LifeState.Enabled;

    /// <summary>Runs once, when the object is first active in a loaded scene.</summary>
    protected virtual void OnCreated() { }
    protected virtual void OnEnabled() { }
    protected virtual void OnStart() { }
    protected virtual void OnFixedStep() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnLateUpdate() { }
    protected virtual void OnDisabled() { }
    protected virtual void OnDestroyed() { }
    /// <summary>The program was sent to the background (true) or came back (false).</summary>
    protected virtual void OnPause(bool paused) { }
    protected virtual void OnQuit() { }

    public T? Get<T>() where T : class => Self.Get<T>();

    Tween ITweenable.Animate() => Tween.Start(Self, this);

    public void Destroy()
    {
        if (IsDestroyed) return;
        self?.Remove(this);
        End();
    }

    // ---- Life, driven by the scene object ----

    enum LifeState { Dormant, Created, Enabled }

    LifeState state;
    bool created, started;
    internal int updateSlot = -1, lateSlot = -1, fixedSlot = -1;

    internal virtual void AttachTo(SceneObject owner)
    {
        if (self is not null) throw new InvalidOperationException($"{GetType().Name} is already on {self.Name}.");
        self = owner;
    }

    /// <summary>Runs the hooks that the present activity of object and component asks for.</summary>
    internal void Refresh()
    {
        if (self is null || IsDestroyed) return;
        var live = self.IsAwake && self.ActiveInHierarchy;
        if (live && !created)
        {
            created = true;
            state = LifeState.Created;
            Guard(static s => s.OnCreated());
            live = !IsDestroyed && self.ActiveInHierarchy; // the hook may have ended or deactivated it
        }
        var on = live && enabled;
        if (on == (state == LifeState.Enabled) || IsDestroyed || !created) return;
        if (on) Enable();
        else Disable();
    }

    void Enable()
    {
        state = LifeState.Enabled;
        World.Hooks.Add(this, started);
        Guard(static s => s.OnEnabled());
    }

    void Disable()
    {
        state = LifeState.Created;
        World.Hooks.Remove(this);
        StopAllRoutines();
        Guard(static s => s.OnDisabled());
    }

    internal void Begin()
    {
        if (started || state != LifeState.Enabled) return;
        started = true;
        Guard(static s => s.OnStart());
        if (state == LifeState.Enabled) World.Hooks.Run(this);
    }

    internal void End()
    {
        if (IsDestroyed) return;
        if (state == LifeState.Enabled) Disable();
        IsDestroyed = true;
        CancelAll();
        if (created) Guard(static s => s.OnDestroyed());
        if (created) World.OnSceneletDestroyed(this);
    }

    void Guard(Action<Scenelet> hook)
    {
        try
        {
            if (World.IsStepping) hook(this);
            else Enter(hook);
        }
        catch (Exception error)
        {
            World.Logger.Exception(error, this);
        }
    }

    /// <summary>A hook belongs to its world, also when a test or a tool moves objects from outside.</summary>
    void Enter(Action<Scenelet> hook) => World.Run(() => hook(this));

    internal void Pause(bool paused) => Guard(paused ? static s => s.OnPause(true) : static s => s.OnPause(false));
    internal void Quit() => Guard(static s => s.OnQuit());

    // ---- Which hooks a type overrides ----

    internal static readonly Action<Scenelet> FixedStep = static s => s.OnFixedStep();
    internal static readonly Action<Scenelet> Update = static s => s.OnUpdate();
    internal static readonly Action<Scenelet> LateUpdate = static s => s.OnLateUpdate();

    [Flags]
    internal enum Hook { None = 0, FixedStep = 1, Update = 2, LateUpdate = 4 }

    static readonly ConcurrentDictionary<Type, Hook> overridden = new();

    internal Hook Hooks => overridden.GetOrAdd(GetType(), static type =>
        Overrides(type, nameof(OnFixedStep), Hook.FixedStep) | Overrides(type, nameof(OnUpdate), Hook.Update)
        | Overrides(type, nameof(OnLateUpdate), Hook.LateUpdate));

    static Hook Overrides(Type type, string method, Hook hook) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType == typeof(Scenelet)
            ? Hook.None : hook;
}
