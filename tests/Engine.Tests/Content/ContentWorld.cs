/*
 * Gives each test a temporary asset folder, a world that reads it, and a log of what its worlds
 * write. A test first puts files into the folder with Picture and then touches the world, which is
 * made at that moment; Load and Collect step it so that their work is done when they return.
 * Dispose ends the world before it deletes the folder.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace Engine.Tests;

/// <summary>A world whose assets lie in a folder of its own.</summary>
public abstract class ContentWorld : IDisposable
{
    protected readonly string folder = Directory.CreateTempSubdirectory("assets").FullName;
    protected readonly List<LogLine> log = [];

    // Made late: the world reads the folder as it is when it first loads something.
    protected World world => field ??= Open(new() { AssetFolder = folder });

    protected World Open(WorldOptions options)
    {
        var opened = new World(options);
        opened.Logger.Written += log.Add;
        return opened;
    }

    protected T Load<T>(string key) where T : Asset
    {
        var handle = world.Content.Load<T>(key);
        world.Step();
        // The result is null if the load failed, despite the mark; a test that expects failure
        // should take the handle itself.
        return handle.Result!;
    }

    protected void Collect()
    {
        world.Content.UnloadUnused();
        // Finalizers run on a thread of their own, so they are waited for before the world takes
        // its step.
        GC.WaitForPendingFinalizers();
        world.Step();
    }

    /// <summary>Writes a grey picture.</summary>
    protected void Picture(string path, int width, int height, byte shade = 128)
    {
        var file = Path.Combine(folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var stream = File.Create(file);
        stream.Write([0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10]);
        var header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), height);
        header[8] = 8; // bits; colour type 0 is grey
        Chunk("IHDR", header);
        using var data = new MemoryStream();
        // Each line begins with a filter byte, 0 for none, so a picture of 2 by 2 packs 2 * (1 +
        // 2) = 6 bytes. The stream must be closed before the data is taken, or its end would be
        // missing.
        using (var packed = new ZLibStream(data, CompressionLevel.Fastest, leaveOpen: true))
            for (var line = 0; line < height; line++)
                packed.Write([0, .. Enumerable.Repeat(shade, width)]);
        Chunk("IDAT", data.ToArray());
        Chunk("IEND", []);

        void Chunk(string kind, byte[] content)
        {
            // The length counts the content alone, without the kind or the four bytes of the sum.
            var length = new byte[4];
            BinaryPrimitives.WriteInt32BigEndian(length, content.Length);
            stream.Write(length);
            stream.Write([.. kind.Select(c => (byte)c), .. content, 0, 0, 0, 0]); // nobody checks the sum
        }
    }

    public virtual void Dispose()
    {
        world.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
