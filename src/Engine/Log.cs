namespace Engine;

public enum LogLevel { Info, Warning, Error }

/// <summary>One line of the log. <see cref="Error"/> holds what was thrown, if anything was.</summary>
public readonly record struct LogLine(LogLevel Level, string Text, Exception? Error = null);

/// <summary>A world's log: whoever wants its lines subscribes to <see cref="Written"/>. May be written from any thread.</summary>
public sealed class Logger
{
    public event Action<LogLine>? Written;

    public void Write(LogLine line) => Written?.Invoke(line);
    public void Info(string text) => Write(new(LogLevel.Info, text));
    public void Warning(string text) => Write(new(LogLevel.Warning, text));
    public void Error(string text) => Write(new(LogLevel.Error, text));

    public void Exception(Exception error, Destroyable? source = null) =>
        Write(new(LogLevel.Error, $"{(source is null ? "" : $"{source.GetType().Name}: ")}{error.Message}", error));
}

/// <summary>The log of the world that the caller runs in.</summary>
public static class Log
{
    public static void Info(string text) => World.Current.Logger.Info(text);
    public static void Warning(string text) => World.Current.Logger.Warning(text);
    public static void Error(string text) => World.Current.Logger.Error(text);
    public static void Exception(Exception error) => World.Current.Logger.Exception(error);
}
