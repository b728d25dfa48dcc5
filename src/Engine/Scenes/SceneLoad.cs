using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A scene on its way in. It can be awaited; the scene's objects are awake by then.</summary>
public sealed class SceneLoad(string name, bool additive)
{
    readonly TaskCompletionSource<Scene?> done = new();

    public string Name => name;
    public bool IsAdditive => additive;

    /// <summary>Set to false to hold a load back when it has come to 0.9, until it is set to true again.</summary>
    public bool ActivateWhenReady { get; set; } = true;

    /// <summary>From 0 to 1.</summary>
    public float Progress
    {
        get => Claims.Count == 0 ? field : Math.Max(field, 0.9f * Claims.Average(static claim => claim.Progress));
        internal set;
    }

    public bool IsDone => done.Task.IsCompleted;

    /// <summary>The loaded scene; null when it could not be loaded.</summary>
    public Scene? Scene { get; private set; }

    public event Action<SceneLoad>? Completed;

    public TaskAwaiter<Scene?> GetAwaiter() => done.Task.GetAwaiter();

    internal Task? Preparation { get; set; }

    /// <summary>What the scene needs. The scene takes them over when it enters.</summary>
    internal IReadOnlyList<ContentHandle<Asset>> Claims { get; set; } = [];

    internal void Complete(Scene? scene)
    {
        Scene = scene;
        Progress = 1;
        done.TrySetResult(scene);
        Completed?.Invoke(this);
    }
}
