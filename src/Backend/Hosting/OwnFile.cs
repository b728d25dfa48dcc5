using System.Text;

namespace Backend.Hosting;

/// <summary>Files that no other user of the machine can read.</summary>
static class OwnFile
{
    const UnixFileMode Owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Writes a file in one stroke: a crash leaves the old one or the new one.</summary>
    public static void Write(string file, string text)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = Owner;
        using (var stream = new FileStream(file + ".new", options))
        {
            stream.Write(Encoding.UTF8.GetBytes(text));
            stream.Flush(flushToDisk: true); // or a power cut may leave an empty one
        }
        File.Move(file + ".new", file, overwrite: true);
    }

    /// <summary>One that is there already is closed to others, unless it is meant for everybody, such as "/tmp".</summary>
    public static void MakeFolder(string path)
    {
        if (OperatingSystem.IsWindows())
        {
            Directory.CreateDirectory(path);
            return;
        }
        const UnixFileMode own = Owner | UnixFileMode.UserExecute;
        var mode = Directory.CreateDirectory(path, own).UnixFileMode;
        if (mode == own || mode.HasFlag(UnixFileMode.StickyBit)) return;
        try
        {
            File.SetUnixFileMode(path, own);
        }
        catch (UnauthorizedAccessException)
        {
            // It is somebody else's, such as a container's volume, or on a drive that knows no owners.
        }
    }
}
