namespace Engine.Tests;

public class TextsTests : TestWorld
{
    Texts Texts => world.Slot<Texts>();

    [Fact]
    public void A_text_follows_its_key_its_variables_and_the_language()
    {
        var level = new LocalizedText("Common.Level") { ["LVL"] = 1500 };
        var (english, turkish) = ("", "");
        var changes = 0;
        Texts.Changed += () => changes++;
        world.Run(() =>
        {
            english = level.Value;
            Assert.Same(english, level.Value);
            Texts.Locale = "tr-TR";
            turkish = level.Value;
            level["LVL"] = 2;
            Assert.Equal("Seviye 2", level.Value);
            level.Key = "Common.Cancel";
            Assert.Equal("İptal", level.Value);
        });
        Assert.Equal(("Level 1500", "Seviye 1500", 1), (english, turkish, changes));
    }

    [Fact]
    public void What_is_missing_is_seen_and_no_unknown_language_is_chosen()
    {
        world.Run(() => Assert.Equal("No.Such.Text", new LocalizedText("No.Such.Text").Value));
        Assert.Throws<ArgumentException>(() => Texts.Locale = "xx-XX");
        Assert.Equal("en-US", Texts.Locale);
    }

    [Fact]
    public void What_is_not_translated_yet_is_said_in_english()
    {
        var assets = Directory.CreateTempSubdirectory("assets");
        File.WriteAllText(Path.Combine(assets.CreateSubdirectory("texts").FullName, "New.json"), """{ "New": { "en-US": "New!" } }""");
        using var newer = new World(new() { AssetFolder = assets.FullName });
        newer.Slot<Texts>().Locale = "tr-TR";
        Assert.Equal("New!", newer.Slot<Texts>()["New"]);
        assets.Delete(recursive: true);
    }
}
