using Backend.Storage;
using Microsoft.EntityFrameworkCore;

namespace Backend.Tests;

public sealed class KnownModelTests
{
    [Fact]
    public void What_was_written_down_of_the_database_is_what_the_code_says()
    {
        Assert.SkipWhen(KnownModel.Current is null, "It is there for .ci/database-model, which runs this.");
        Assert.Equal(Columns(static _ => { }), Columns(static options => options.UseModel(KnownModel.Current!)));
    }

    static string[] Columns(Action<DbContextOptionsBuilder> choose)
    {
        var options = new DbContextOptionsBuilder<BackendDb>().UseSqlite("Data Source=:memory:");
        choose(options);
        using var db = new BackendDb(options.Options);
        return [.. db.Model.GetEntityTypes().SelectMany(static table => table.GetProperties().Select(own =>
            $"{table.GetTableName()}.{own.GetColumnName()} {own.GetColumnType()} {own.IsNullable} {own.ValueGenerated} {own.IsPrimaryKey()}"))
            .Order()];
    }
}
