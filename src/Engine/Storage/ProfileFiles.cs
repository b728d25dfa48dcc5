namespace Engine;

/// <summary>
/// The files that this process keeps between its runs. They lie in its profile's folder, which no other user of the
/// machine can open, or in memory when the world has none.
/// </summary>
public sealed class ProfileFiles
{
    const UnixFileMode Owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    readonly World world = World.Current;
    readonly Dictionary<string, byte[]> memory = [];

    public static ProfileFiles Current => World.Current.Slot<ProfileFiles>();

    string? Folder => world.Options.ProfileFolder;

    public bool Exists(string name) => Folder is null ? memory.ContainsKey(name) : File.Exists(At(name));

    /// <summary>
    /// What a file says; null when there is none. One that can't be read is set aside under another name: what is
    /// written next must not destroy the last chance to rescue it.
    /// </summary>
    public T? Read<T>(string name, Func<byte[], T?> understand) where T : class
    {
        if (!Exists(name)) return null;
        try
        {
            var content = Folder is null ? memory[name] : File.ReadAllBytes(At(name));
            return understand(content) ?? throw new FormatException("It is empty.");
        }
        catch (Exception error)
        {
            world.Logger.Warning($"{name} can't be read and is set aside. {error.Message}");
            SetAside(name);
            return null;
        }
    }

    /// <summary>Replaces a file in one stroke: a crash leaves the old content or the new, never half of it.</summary>
    /// <param name="mustLast">Waits until it is on the disk, so that a power cut can't empty it.</param>
    /// <returns>Whether it could be saved.</returns>
    public bool Write(string name, byte[] content, bool mustLast = false)
    {
        if (Folder is null)
        {
            memory[name] = content;
            return true;
        }
        return Try(name, () =>
        {
            var file = At(name);
            MakeFolder(Path.GetDirectoryName(file)!);
            var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows()) options.UnixCreateMode = Owner;
            using (var stream = new FileStream(file + ".new", options))
            {
                stream.Write(content);
                if (mustLast) stream.Flush(flushToDisk: true);
            }
            File.Move(file + ".new", file, overwrite: true);
        });
    }

    public void Delete(string name)
    {
        if (Folder is null) memory.Remove(name);
        else if (Exists(name)) Try(name, () => File.Delete(At(name)));
    }

    void SetAside(string name)
    {
        var aside = $"{name}.unreadable-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}";
        if (Folder is null) memory[aside] = memory[name];
        else Try(name, () => File.Move(At(name), At(aside)));
        memory.Remove(name);
    }

    /// <summary>A disk that is full or write-protected costs what was to be saved, not the game.</summary>
    bool Try(string name, Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            world.Logger.Error($"{name} could not be saved. {error.Message}");
            return false;
        }
    }

    string At(string name) => Path.Combine(Folder!, name);

    /// <summary>Makes a folder that only its owner can open, or closes it to others when it is there already.</summary>
    public static void MakeFolder(string path)
    {
        if (OperatingSystem.IsWindows())
        {
            Directory.CreateDirectory(path);
            return;
        }
        const UnixFileMode own = Owner | UnixFileMode.UserExecute;
        if (Directory.CreateDirectory(path, own).UnixFileMode == own) return;
        try
        {
            File.SetUnixFileMode(path, own);
        }
        catch (UnauthorizedAccessException)
        {
            // Some drives know no owners.
        }
    }
}
