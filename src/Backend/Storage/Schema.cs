using System.Data.Common;
using Microsoft.Data.Sqlite;
using Microsoft.EntityFrameworkCore.Infrastructure;
using Microsoft.EntityFrameworkCore.Metadata;
using Microsoft.EntityFrameworkCore.Migrations;
using Microsoft.EntityFrameworkCore.Migrations.Operations;

namespace Backend.Storage;

/// <summary>
/// Chooses the database, and lets it grow with the program: tables and columns that are new are added, and everything
/// that is there stays. To rename or drop something takes a step of its own.
/// </summary>
static class Schema
{
    public static void Use(DbContextOptionsBuilder options, BackendSettings settings)
    {
        if (settings.PostgreSql is { } address) options.UseNpgsql(address);
        else options.UseSqlite(
            new SqliteConnectionStringBuilder { DataSource = Path.Combine(settings.Folder, "backend.db") }.ToString());
    }

    public static async Task Prepare(BackendDb db)
    {
        // A new SQLite database lets readers go on while one writes.
        if (await db.Database.EnsureCreatedAsync()) return;

        var model = db.GetService<IDesignTimeModel>().Model;
        var all = db.GetService<IMigrationsModelDiffer>().GetDifferences(null, model.GetRelationalModel());
        var missing = new List<MigrationOperation>();
        foreach (var table in all.OfType<CreateTableOperation>())
        {
            var indexes = all.OfType<CreateIndexOperation>().Where(index => index.Table == table.Name);
            if (await ColumnsOf(db, table.Name) is not { } known)
            {
                missing.AddRange([table, .. indexes]);
                continue;
            }
            var columns = table.Columns.Where(column => !known.Contains(column.Name)).ToList();
            foreach (var column in columns.Where(column => !column.IsNullable))
                column.DefaultValue = column.ClrType == typeof(string) ? "" : Activator.CreateInstance(column.ClrType);
            missing.AddRange(
                [.. columns, .. indexes.Where(index => columns.Exists(column => index.Columns.Contains(column.Name)))]);
        }
        foreach (var command in db.GetService<IMigrationsSqlGenerator>().Generate(missing, model))
            await db.Database.ExecuteSqlRawAsync(command.CommandText);
    }

    /// <summary>The columns of a table; none when there is no such table.</summary>
    static async Task<HashSet<string>?> ColumnsOf(BackendDb db, string table)
    {
        await db.Database.OpenConnectionAsync();
        try
        {
            await using var command = db.Database.GetDbConnection().CreateCommand();
            command.CommandText = $"SELECT * FROM \"{table}\" WHERE 1 = 0";
            await using var nothing = await command.ExecuteReaderAsync();
            return [.. Enumerable.Range(0, nothing.FieldCount).Select(nothing.GetName)];
        }
        catch (DbException)
        {
            return null;
        }
        finally
        {
            await db.Database.CloseConnectionAsync();
        }
    }
}
