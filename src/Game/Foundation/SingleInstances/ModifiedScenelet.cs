namespace Utilities;

/// <summary>The base of the game's components. What they log appears only while <see cref="debug"/> is set.</summary>
public abstract class ModifiedScenelet : Scenelet
{
    public bool debug;

    public virtual void Log(string msg) => Write(LogLevel.Info, msg);

    public virtual void LogWarning(string msg) => Write(LogLevel.Warning, msg);

    /// <summary>Writes at warning level: such lines report trouble that the game copes with.</summary>
    public virtual void LogError(string msg) => Write(LogLevel.Warning, msg);

    void Write(LogLevel level, string msg)
    {
        if (debug) World.Logger.Write(new(level, $"[{GetType().Name}]: {msg}"));
    }
}
