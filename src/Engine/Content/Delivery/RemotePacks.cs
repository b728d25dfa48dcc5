using System.Security.Cryptography;

namespace Engine;

/// <summary>Content has no room on this device.</summary>
/// <param name="missing">The bytes that are still to come.</param>
public sealed class NoRoomException(long missing) : IOException($"There is no room for {(missing >> 20) + 1} MB more on this device.");

/// <summary>
/// Packs that a server delivers, kept in a folder that all games on the machine share. A pack is there once it is whole and is
/// what the catalogue says; what has come of it before the line broke stays, and the rest follows.
/// </summary>
/// <param name="assets">What shipped with the program, and the catalogue of that day.</param>
/// <param name="cache">Where packs and the newest catalogue are kept.</param>
public sealed class RemotePacks(string assets, string cache) : IPackStore
{
    const int Tries = 8;

    /// <summary>What packs leave free for others.</summary>
    public const long Spare = 16 << 20;

    static readonly TimeSpan patience = TimeSpan.FromSeconds(15);

    /// <summary>Opens a file of the server, from a byte on.</summary>
    public delegate Task<Stream> Line(string name, long from, CancellationToken stop);

    /// <summary>A catalogue with everything that follows from it: it changes as a whole.</summary>
    sealed class Edition
    {
        public readonly string Text;
        public readonly Catalogue Catalogue;
        public readonly Dictionary<Pack, PackEntry> Entries = [];
        public readonly Dictionary<string, (PackEntry Entry, long Start, long Size)> Places = new(StringComparer.Ordinal);

        public Edition(string text)
        {
            Text = text;
            foreach (var entry in PackEntry.Read(text))
            {
                if (entry.Hash is { } hash && !(hash.Length == 64 && hash.All(char.IsAsciiHexDigitLower)))
                    throw new InvalidDataException($"The pack {entry.Name} has no proper hash."); // it becomes the name of a file
                Entries.Add(entry.ToPack(), entry);
                var start = 0L;
                foreach (var part in entry.Parts)
                {
                    Places.Add(part.Path, (entry, start, part.Size));
                    start += part.Size;
                }
            }
            Catalogue = new("delivered", [.. Entries.Keys]);
        }
    }

    volatile Edition edition = Newest(assets, cache);

    /// <summary>The way to the server; set before the first pack is asked for.</summary>
    public Line Open { get; set; } = static (_, _, _) => throw new IOException("There is no server to fetch from.");

    public Catalogue Catalogue => edition.Catalogue;

    static Edition Newest(string assets, string cache)
    {
        var (shipped, kept) = (Path.Combine(assets, Delivery.Catalogue), Path.Combine(cache, Delivery.Catalogue));
        try
        {
            if (File.Exists(kept) && File.GetLastWriteTimeUtc(kept) > File.GetLastWriteTimeUtc(shipped)) return new(File.ReadAllText(kept));
        }
        catch (Exception error) when (error is IOException or System.Text.Json.JsonException or InvalidDataException)
        {
            File.Delete(kept);
        }
        return new(File.ReadAllText(shipped));
    }

    string FileOf(PackEntry entry) => Path.Combine(cache, entry.Hash!);

    PackEntry EntryOf(Pack pack) => edition.Entries.GetValueOrDefault(pack) ?? edition.Entries.Values.First(entry => entry.Hash == pack.Hash);

    public bool Has(Pack pack) => pack.Hash.Length == 0 || new FileInfo(Path.Combine(cache, pack.Hash)) is { Exists: true } file
        && (!edition.Entries.TryGetValue(pack, out var entry) || file.Length == entry.Size);

    public bool IsDamaged(Pack pack)
    {
        if (pack.Hash.Length == 0) return false;
        if (!Has(pack)) return true;
        using var file = File.OpenRead(Path.Combine(cache, pack.Hash));
        return Convert.ToHexStringLower(SHA256.HashData(file)) != pack.Hash;
    }

    public void Clear(Pack pack)
    {
        if (pack.Hash.Length > 0) File.Delete(Path.Combine(cache, pack.Hash));
    }

    Stream IPackStore.Open(string path)
    {
        if (edition.Places.GetValueOrDefault(path) is not { Entry.Hash: not null } place) return File.OpenRead(Path.Combine(assets, path));
        using var pack = File.OpenRead(FileOf(place.Entry));
        pack.Position = place.Start;
        var file = new byte[place.Size];
        pack.ReadExactly(file);
        return new MemoryStream(file);
    }

    // ---- Fetching ----

    public Task Fetch(Pack pack, Action<long> arrived) => Task.Run(async () =>
    {
        var entry = EntryOf(pack);
        Directory.CreateDirectory(cache);
        var unfinished = FileOf(entry) + ".part";
        while (!Has(pack))
        {
            await using (var file = Hold(unfinished))
            {
                if (file is null) // another game fetches it
                {
                    arrived(new FileInfo(unfinished) is { Exists: true } seen ? seen.Length : 0);
                    await Task.Delay(200);
                    continue;
                }
                if (Has(pack)) break;
                await Receive(entry, file, arrived);
                file.Position = 0;
                if (Convert.ToHexStringLower(await SHA256.HashDataAsync(file)) != entry.Hash)
                {
                    file.SetLength(0);
                    throw new InvalidDataException($"The pack {entry.Name} has arrived damaged.");
                }
                file.Flush(flushToDisk: true); // or a power cut may leave a name without content
            }
            try
            {
                File.Move(unfinished, FileOf(entry), overwrite: true);
            }
            catch (IOException) when (File.Exists(unfinished) || Has(pack)) { } // another one was quicker, or looks at it
        }
        File.Delete(unfinished);
    });

    static FileStream? Hold(string file)
    {
        try
        {
            return new(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException) when (File.Exists(file))
        {
            return null;
        }
    }

    long Room => RoomIn(cache);

    /// <summary>How many bytes the disk of a folder still takes.</summary>
    public static long RoomIn(string folder) => new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace;

    /// <summary>Goes on where the file ends. A silent or broken line is tried anew, as long as something comes now and then.</summary>
    async Task Receive(PackEntry entry, FileStream file, Action<long> arrived)
    {
        var (size, buffer, failures) = (entry.Size, new byte[1 << 16], 0);
        if (file.Length > size) file.SetLength(0);
        file.Position = file.Length;
        if (Room < size - file.Length + Spare) throw new NoRoomException(size - file.Length);
        Stream? line = null;
        try
        {
            while (file.Length < size)
            {
                var count = 0;
                using var silence = new CancellationTokenSource(patience);
                try
                {
                    line ??= await Open(entry.Hash!, file.Length, silence.Token);
                    count = await line.ReadAsync(buffer.AsMemory(0, (int)Math.Min(buffer.Length, size - file.Length)), silence.Token);
                }
                catch (Exception error) when (error is IOException or HttpRequestException or OperationCanceledException) { }
                if (count > 0)
                {
                    try
                    {
                        await file.WriteAsync(buffer.AsMemory(0, count));
                    }
                    catch (IOException) when (Room < Spare) // others have filled it meanwhile
                    {
                        throw new NoRoomException(size - file.Length);
                    }
                    arrived(file.Length);
                    failures = 0;
                    continue;
                }
                if (++failures == Tries) throw new IOException($"The download of {entry.Name} has broken off.");
                line?.Dispose();
                line = null;
                await Task.Delay(300 * failures);
            }
        }
        finally
        {
            line?.Dispose();
        }
    }

    // ---- Newer editions ----

    async Task<string> AskForCatalogue()
    {
        using var limit = new CancellationTokenSource(patience);
        await using var line = await Open("", 0, limit.Token);
        using var reader = new StreamReader(line);
        return await reader.ReadToEndAsync(limit.Token);
    }

    public async Task<IReadOnlyList<string>> FindUpdates() =>
        await Task.Run(AskForCatalogue) is { } newest && newest != edition.Text && PackEntry.Read(newest).Length > 0 ? [Catalogue.Name] : [];

    public async Task Update(IReadOnlyList<string> catalogues, bool clearUnused)
    {
        if (!catalogues.Contains(Catalogue.Name)) return;
        var next = new Edition(await Task.Run(AskForCatalogue));
        Directory.CreateDirectory(cache);
        var file = Path.Combine(cache, Delivery.Catalogue);
        var unfinished = $"{file}.{Environment.ProcessId}";
        await File.WriteAllTextAsync(unfinished, next.Text);
        File.Move(unfinished, file, overwrite: true);
        edition = next;
        if (!clearUnused) return;
        var named = next.Entries.Values.Select(entry => entry.Hash).ToHashSet();
        foreach (var old in Directory.EnumerateFiles(cache))
            if (Path.GetFileName(old) is { Length: >= 64 } name && !named.Contains(name[..64])) File.Delete(old);
    }
}
