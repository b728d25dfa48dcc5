using Microsoft.EntityFrameworkCore.Design;
using Microsoft.EntityFrameworkCore.Metadata;

namespace Backend.Storage;

/// <summary>
/// What the SQLite database looks like, as ".ci/database-model" writes it down for players: working it out takes half a
/// second at each start. It is left aside when somebody has changed a table since.
/// </summary>
static class KnownModel
{
    /// <summary>None where it has not been written.</summary>
    public static readonly IModel? Current =
        typeof(KnownModel).Assembly.GetType("Backend.Storage.Compiled.BackendDbModel")?.GetProperty("Instance")?.GetValue(null)
            is IModel model && IsOf(model) ? model : null;

    static bool IsOf(IModel model) => typeof(BackendDb).GetProperties()
        .Where(static table => table.PropertyType.IsGenericType)
        .Select(static table => table.PropertyType.GetGenericArguments()[0])
        .All(row => model.FindEntityType(row) is { } known
            && row.GetProperties().Where(static own => own.CanWrite).All(own => known.FindProperty(own.Name)?.ClrType == own.PropertyType)
            && row.GetProperties().Count(static own => own.CanWrite) == known.GetProperties().Count());

    /// <summary>Lets the tool see the database as the code describes it.</summary>
    sealed class Described : IDesignTimeDbContextFactory<BackendDb>
    {
        public BackendDb CreateDbContext(string[] arguments) =>
            new(new DbContextOptionsBuilder<BackendDb>().UseSqlite("Data Source=:memory:").Options);
    }
}
