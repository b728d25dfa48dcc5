/// <summary>The switch of the dedicated server's own log file.</summary>
public static class LogManager
{
    internal sealed class State
    {
        public bool IsOnServerMode;
        public string? ServerLogFile;
    }

    public static bool IsOnServerMode
    {
        get => World.Current.Slot<State>().IsOnServerMode;
        set => World.Current.Slot<State>().IsOnServerMode = value;
    }

    /// <summary>Adds to a file. A failure is reported to the engine's log and costs only the line.</summary>
    internal static void Append(string file, string text)
    {
        try
        {
            File.AppendAllText(file, text);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Can't write log file: {error.Message}");
        }
    }
}

/// <summary>What the dedicated server writes about its match, with the time of day.</summary>
public sealed class CustomServerLogger
{
    public CustomServerLogger(string path) =>
        World.Current.Slot<LogManager.State>().ServerLogFile = Path.Combine(path, "CustomLog.txt");

    public static void Log(string line)
    {
        if (World.Current.Slot<LogManager.State>() is { IsOnServerMode: true, ServerLogFile: { } file })
            LogManager.Append(file, $"{World.Current.Time.LocalNow:HH:mm:ss} : {line}\n{Environment.NewLine}");
    }
}
