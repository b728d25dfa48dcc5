namespace Backend.Tests;

public sealed class TableTests
{
    [Fact]
    public void The_shipped_tables_are_sound() =>
        Assert.Empty(EconomyCheck.Run(GameTables.Of(new BackendSettings().Assets)));

    [Fact]
    public void What_the_game_knows_by_itself_is_what_the_tables_say()
    {
        var tables = GameTables.Of(new BackendSettings().Assets);
        var configuration = BuiltInTexts.Configuration(tables);
        var knight = configuration.unitStats.Single(unit => unit.unitName == "Knight").statDefinitions;
        Assert.Equal(tables.Card("Knight")!.MaxHp, knight.maxHp[0]);
        Assert.Equal(Levels.Highest, knight.maxHp.Count);
        Assert.Equal(Levels.Highest - 1, configuration.generalData!.uniuqeCardUpgradeCosts.Count);
    }

    // A file, what stands in it, what a careless hand puts there, and what the check must say.
    [Theory]
    [InlineData("chests", "\"02:00:00\"", "\"1.02:00:00\"", "Super must open within a day")]
    [InlineData("chests", "\"Mythic\"", "\"Legendary\"", "none that is won in a match holds Mythic cards")]
    [InlineData("arenas", "\"Trophies\": 300", "\"Trophies\": 700", "Brazil is out of order")]
    [InlineData("arenas", "{ \"Chest\": \"Mega\" }", "{ \"Chest\": \"Giga\" }", "a chest Giga, which does not exist")]
    [InlineData("new-player", "\"Wasp\"", "\"Knight\"", "eight different cards")]
    [InlineData("products", "\"240_gem\"", "\"50_gem\"", "50_gem stands there twice")]
    [InlineData("daily-offer", "{ \"Gems\": 5 }", "{ \"Coins\": 50, \"Gems\": 5 }", "one thing for each reward")]
    public void A_broken_rule_is_named(string file, string text, string instead, string fault)
    {
        var source = Path.Combine(new BackendSettings().Assets, "data");
        var folder = Directory.CreateTempSubdirectory("tables-").FullName;
        string[] folders = [source, Path.Combine(source, "economy"), Path.Combine(source, "chain")];
        foreach (var table in folders.SelectMany(from => Directory.GetFiles(from, "*.json")))
        {
            var copy = Path.Combine(folder, "data", Path.GetRelativePath(source, table));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            var content = File.ReadAllText(table);
            if (Path.GetFileNameWithoutExtension(table) == file)
            {
                Assert.Contains(text, content);
                content = content.Replace(text, instead);
            }
            File.WriteAllText(copy, content);
        }
        Assert.Contains(EconomyCheck.Run(GameTables.Of(folder)), found => found.Contains(fault));
        Directory.Delete(folder, recursive: true);
    }
}
