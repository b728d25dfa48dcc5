using Backend.Hosting;
using Microsoft.Data.Sqlite;

namespace Backend.Storage;

/// <summary>
/// A second file beside the SQLite database, made anew every hour and before the schema changes. A damaged database is
/// set aside and the copy takes its place: some players lose an hour then, and nobody everything.
/// </summary>
sealed class SafeCopy(IServiceScopeFactory scopes, TimeProvider time, ILogger<SafeCopy> log)
    : Chore(TimeSpan.FromHours(1), scopes, time, log)
{
    const int Damaged = 11, NotADatabase = 26;

    static readonly SemaphoreSlim line = new(1);

    protected override Task Do(IServiceProvider services, BackendDb db) => Make(db);

    static string FileOf(BackendDb db) =>
        new SqliteConnectionStringBuilder(db.Database.GetConnectionString()).DataSource;

    public static async Task Make(BackendDb db)
    {
        if (!db.Database.IsSqlite()) return;
        var copy = $"{FileOf(db)}.copy";
        await line.WaitAsync();
        try
        {
            File.Delete($"{copy}.new");
            await db.Database.ExecuteSqlAsync($"VACUUM INTO {copy + ".new"}");
            using (var file = File.OpenHandle($"{copy}.new", access: FileAccess.ReadWrite)) RandomAccess.FlushToDisk(file);
            File.Move($"{copy}.new", copy, overwrite: true);
        }
        finally
        {
            line.Release();
        }
    }

    public static bool IsDamage(SqliteException error) => error.SqliteErrorCode is Damaged or NotADatabase;

    /// <exception cref="SqliteException">The file is damaged somewhere, or gone.</exception>
    public static async Task Check(BackendDb db)
    {
        if (!db.Database.IsSqlite()) return;
        if (new FileInfo(FileOf(db)) is not { Exists: true, Length: > 0 })
        {
            if (File.Exists($"{FileOf(db)}.copy")) throw new SqliteException("It is empty.", Damaged);
            return;
        }
        if (await Ask(FileOf(db), "PRAGMA quick_check(1)") is not "ok" and var fault) throw new SqliteException(fault, Damaged);
    }

    /// <summary>Asks the file itself, before anybody knows what is in it.</summary>
    public static async Task<string> Ask(string file, string text)
    {
        await using var line = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file }.ToString());
        await line.OpenAsync();
        await using var question = line.CreateCommand();
        question.CommandText = text;
        return $"{await question.ExecuteScalarAsync()}";
    }

    /// <summary>Sets a damaged database aside, and puts the copy in its place if there is one.</summary>
    public static void Return(BackendDb db)
    {
        SqliteConnection.ClearAllPools();
        var file = FileOf(db);
        var aside = $"{file}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}";
        foreach (var part in new[] { "", "-wal", "-shm" })
            if (File.Exists(file + part)) File.Move(file + part, aside + part);
        if (File.Exists($"{file}.copy")) File.Move($"{file}.copy", file);
    }
}
