/// <summary>Copies the engine's errors into a file, each with the place where it happened.</summary>
public sealed class FileLogger
{
    readonly string _filePath;
    readonly Lock gate = new();

    public FileLogger(string path)
    {
        _filePath = Path.Combine(path, "TesselLog.txt");
        World.Current.Logger.Written += Write;
    }

    void Write(LogLine line)
    {
        if (line.Level != LogLevel.Error) return;
        if (gate.IsHeldByCurrentThread) return; // a line about this file does not go into it
        var kind = line.Error is null ? "Error" : "Exception";
        var trace = line.Error?.StackTrace ?? Environment.StackTrace;
        lock (gate) LogManager.Append(_filePath, $"{kind}: {line.Text} \nStack Trace: {trace}{Environment.NewLine}");
    }
}
