namespace Backend.Hosting;

/// <summary>A folder has one backend at a time.</summary>
sealed class FolderClaim : IDisposable
{
    // The one before may still be saying farewell to its match servers.
    static readonly TimeSpan patience = TimeSpan.FromSeconds(15);

    readonly FileStream file;

    public FolderClaim(string folder)
    {
        var limit = DateTime.UtcNow + patience;
        while (true)
            try
            {
                file = new(Path.Combine(folder, "running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
                return;
            }
            catch (IOException error) when (error.GetType() == typeof(IOException))
            {
                if (DateTime.UtcNow > limit) throw new IOException("Another backend uses this folder.", error);
                Thread.Sleep(50);
            }
    }

    public void Dispose() => file.Dispose();
}
