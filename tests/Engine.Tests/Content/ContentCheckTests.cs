/*
 * Checks that the content check finds faults in settings files, templates, scenes and file names,
 * and stays silent where there are none. Each test lays files into the temporary folder or defines
 * content in the world, then calls ExpectFault, which runs the check over the whole world.
 * Definitions pile up within a test, so a step that expects no fault comes before the step that
 * adds one.
 */
using Engine.Graphics;

namespace Engine.Tests;

public class ContentCheckTests : ContentWorld
{
    sealed class Prices : Asset, IChecked
    {
        public AssetReference? coin { get; set; }
        public int gems { get; set; }
        public Color colour { get; set; }

        public IEnumerable<string> Faults()
        {
            // An iterator that yields nothing means no fault; a price of 0 already counts as one.
            if (gems <= 0) yield return "Gems must cost something.";
        }
    }

    void Data(string text)
    {
        Directory.CreateDirectory(Path.Combine(folder, "data"));
        File.WriteAllText(Path.Combine(folder, "data/prices.json"), text);
        // The key given here is what the expected faults begin with, while the path names the file
        // within the asset folder.
        world.Settings.Define<Prices>("settings/Prices", "data/prices.json");
    }

    [Theory]
    [InlineData("""{ "coin": "pictures/coin", "gems": 3, "colour": "#FF0000" } // fine""", null)]
    [InlineData("""{ "coin": "pictures/coin", "gems": 0 }""", "settings/Prices: Gems must cost something.")]
    [InlineData("""{ "coin": "pictures/con", "gems": 3 }""", "A settings asset asks for pictures/con, which does not")]
    [InlineData("""{ "gmes": 3 }""", "settings/Prices: data/prices.json: The JSON property 'gmes' could not be mapped")]
    public void A_settings_file_is_read_whole_or_its_fault_is_named(string text, string? fault)
    {
        Picture("pictures/coin.png", 2, 2);
        Data(text);
        ExpectFault(fault);
    }

    [Fact]
    public void Templates_name_what_they_use()
    {
        Picture("pictures/coin.png", 2, 2);
        // The name is of no interest: reading it makes the template fetch the sprite when it is
        // built, which is the use that has to be declared.
        world.Content.Define("purse", () => new SceneObject { Name = world.Content.Get<Sprite>("pictures/coin").Name },
            "pictures/coin");
        ExpectFault(null);
        world.Content.Define("thief", () => new SceneObject { Name = world.Content.Get<Sprite>("pictures/coin").Name });
        ExpectFault("thief uses pictures/coin without naming it among its needs.");
    }

    [Fact]
    public void Templates_may_need_one_another_but_not_what_does_not_exist()
    {
        world.Content.Define("hen", () => new SceneObject(), "egg");
        world.Content.Define("egg", () => new SceneObject(), "hen");
        // Hen and egg need each other, and the check must come to an end on such a ring without
        // calling it a fault.
        ExpectFault(null);
        world.Content.Define("nest", () => new SceneObject(), "hen", "straw");
        ExpectFault("nest asks for straw, which does not exist.");
    }

    [Fact]
    public void Scenes_name_what_they_use()
    {
        Picture("pictures/coin.png", 2, 2);
        SceneObject Purse() => new() { Name = world.Content.Get<Sprite>("pictures/coin").Name };
        world.Scenes.Define(new("Shop", () => [Purse()]) { Needs = ["pictures/coin"] });
        ExpectFault(null);
        world.Scenes.Define(new("Bank", () => [Purse()]));
        ExpectFault("Bank uses pictures/coin without naming it among its needs.");
        // Defining Bank again replaces the scene above. It still uses the coin undeclared, but the
        // need that does not exist is reported first.
        world.Scenes.Define(new("Bank", () => [Purse()]) { Needs = ["pictures/gold"] });
        ExpectFault("Bank asks for pictures/gold, which does not exist.");
    }

    [Fact]
    public void Two_files_may_not_have_one_key()
    {
        Picture("pictures/coin.png", 2, 2);
        Picture("pictures/coin.jpg", 2, 2);
        // A key is the path without its ending, so both files would be pictures/coin.
        ExpectFault("pictures/coin.png and pictures/coin.jpg have one key.");
    }

    void ExpectFault(string? fault)
    {
        var faults = ContentCheck.Run(world);
        // Only the first fault is compared, and only its beginning, so an expected text may break
        // off early, as "which does not" does above.
        if (fault is null) Assert.Empty(faults);
        else Assert.StartsWith(fault, faults[0], StringComparison.Ordinal);
    }
}
