namespace Utilities;

/// <summary>The base of the game's components: its log lines appear only while <see cref="debug"/> is set on the object.</summary>
public abstract class ModifiedScenelet : Scenelet
{
    public bool debug;

    public virtual void Log(string msg)
    {
        if (debug) World.Logger.Info(Prefixed(msg));
    }

    public virtual void LogWarning(string msg)
    {
        if (debug) World.Logger.Warning(Prefixed(msg));
    }

    /// <summary>Writes at warning level: such lines report trouble that the game copes with.</summary>
    public virtual void LogError(string msg) => LogWarning(msg);

    string Prefixed(string msg) => $"[{GetType().Name}]: {msg}";
}
