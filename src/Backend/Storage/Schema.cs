using Microsoft.Data.Sqlite;

namespace Backend.Storage;

/// <summary>Chooses the database and makes its tables.</summary>
static class Schema
{
    public static void Use(DbContextOptionsBuilder options, BackendSettings settings)
    {
        if (settings.PostgreSql is { } address) options.UseNpgsql(address);
        else options.UseSqlite(new SqliteConnectionStringBuilder { DataSource = Path.Combine(settings.Folder, "backend.db") }.ToString());
    }

    public static async Task Prepare(BackendDb db)
    {
        await db.Database.EnsureCreatedAsync();

        // Readers go on while one writes.
        if (db.Database.IsSqlite()) await db.Database.ExecuteSqlRawAsync("PRAGMA journal_mode = WAL");
    }
}
