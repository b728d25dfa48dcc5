using Backend.Storage;
using Microsoft.EntityFrameworkCore;
using Microsoft.EntityFrameworkCore.Metadata;

namespace Backend.Tests;

public sealed class KnownModelTests
{
    [Fact]
    public void What_was_written_down_of_the_database_is_what_the_code_says()
    {
        Assert.SkipWhen(KnownModel.Current is null, "A table has changed since: run .ci/database-model, and the backend starts sooner.");
        using var db = new BackendDb(new DbContextOptionsBuilder<BackendDb>().UseSqlite("Data Source=:memory:").Options);
        Assert.Equal(Columns(db.Model), Columns(KnownModel.Current!));
    }

    static IEnumerable<string> Columns(IModel model) => model.GetEntityTypes()
        .SelectMany(table => table.GetProperties().Select(own =>
            $"{table.GetTableName()}.{own.GetColumnName()} {own.GetColumnType()} {own.IsNullable} {own.ValueGenerated} {own.IsPrimaryKey()}"))
        .Order();
}
