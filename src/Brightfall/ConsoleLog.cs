namespace Brightfall;

/// <summary>Shows the log where the program was started.</summary>
static class ConsoleLog
{
    public static void Write(LogLine line)
    {
        var output = line.Level == LogLevel.Error ? Console.Error : Console.Out;
        var level = line.Level == LogLevel.Info ? "" : $"{line.Level}: ";
        output.WriteLine($"{DateTime.Now:HH:mm:ss} {level}{line.Text}");
        if (line.Error is { } error) output.WriteLine(error);
    }
}
