namespace VelnorHttpService;

/// <summary>A component that logs under its own name, unless it is told not to.</summary>
public abstract class SceneletLog : Scenelet
{
    public bool debug = true;

    public virtual void Log(string msg)
    {
        if (debug) World.Logger.Info($"[{GetType().Name}]: {msg}");
    }

    public virtual void LogWarning(string msg)
    {
        if (debug) World.Logger.Warning($"[{GetType().Name}]: {msg}");
    }
}
