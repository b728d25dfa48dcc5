/*
 * Creates the widgets of the card popup and lays them out on a sheet of paper, and defines the
 * field that shows one value. The constructor makes what needs no parent, then Build attaches the
 * popup to its layer and puts everything in place. The buttons get no place in Build: that is left
 * to Arrange, which has to run after fields and buttons have been switched on or off, since it
 * counts what is active.
 */
using Engine.Interface;
using VelnorHttpService.Velnor.CardService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

public sealed partial class HeroInfoPopup
{
    const float Width = 984, HeaderHeight = 372, StatsTop = 536, StatHeight = 128, StatGap = 20;

    /// <summary>
    /// One picture path for each rarity, made from the lower-case name of the enum member, so
    /// renaming a member changes the path that is looked for.
    /// </summary>
    public static string[] Needs => [.. Enum.GetNames<CardRarityType>().Select(static rarity => $"pictures/rarities/{rarity.ToLowerInvariant()}")];

    /// <summary>
    /// The price plate and its letters switch to the missing looks when the player can't pay.
    /// </summary>
    static readonly ShapeLook priceLook = new(Color.White.Fade(0.85f), 32), missingLook = new("#FFDCE2", 32);
    static readonly TextLook missingLetters = new("#A51C38");

    readonly Shape header = new(), pricePlate = new(priceLook);
    readonly MovingArt art;
    readonly Image cardNameBox = new() { CatchesInput = false };
    readonly CardTile tile;
    readonly Text heroNameText = Title("", Letters.Light), cardTypeText = Label("", 36, Letters.Light),
        aboutText = Body("", Letters.Light), arenaText = Label("", 34, Letters.Soft), upgradeCost = Label("", 50),
        upgradeEarnExpText = Label("", 30);
    readonly CopiesBar upgradeSlider = new() { Words = "Hero.Copies" };
    readonly StatField healthField = new("heart", "Hero.Health"), damageField = new("sword", "Hero.Damage"),
        rangeField = new("target", "Hero.Range"), attackSpeedField = new("glass", "Hero.HitSpeed"),
        movementSpeedField = new("boot", "Hero.Speed"), dpsField = new("battle", "Hero.PerSecond"),
        towerDamageField = new("tower", "Hero.TowerDamage"), healingField = new("heart", "Hero.Healing"), strengthField = new("sword", "Hero.Strength"),
        bleedingField = new("skull", "Hero.Bleeding"), widthField = new("target", "Hero.Width");
    /// <summary>
    /// The same fields as above in the order of the grid. Arrange counts rows from this list, so a
    /// new field has to be added here too.
    /// </summary>
    readonly StatField[] fields;
    readonly SceneObject stats;
    readonly ModifiedButton upgradeButton, useButton;
    SceneObject exitButton = null!, paper = null!;

    public HeroInfoPopup()
    {
        // The tile and the moving art are given the same picture object, so both work on one
        // picture.
        var still = new CardArt();
        tile = new(still);
        art = new(still);
        upgradeButton = Button(Looks.Leaf.OnPaper(), null,
            Column(-8, Label("Collection.Upgrade", 56), upgradeEarnExpText).Pin(new(0, 0.5f), 60, 0),
            new SceneObject("Price") { pricePlate, Row(12, Icon("coin", 72), upgradeCost) }.Pin(new(1, 0.5f), -44, 0, 244, 102))
            .Sounding(SoundType.HeroInfoPopupUpgradeButton).Doing(OnClickUpgrade).Named("Upgrade");
        useButton = Button("Collection.Use", Looks.Sky.OnPaper(), OnClickUse).Sounding(SoundType.UseButton).Named("Use");
        heroNameText.MinFontSize = 40;
        cardTypeText.MinFontSize = 24;
        heroNameText.Align = aboutText.Align = TextAlign.Left;
        aboutText.VerticalAlign = 1;
        fields = [healthField, damageField, rangeField, attackSpeedField, movementSpeedField, dpsField,
            towerDamageField, healingField, strengthField, bleedingField, widthField];
        // Two columns of 444 and a gap of 16 make 904, which is the width of the buttons too: 984
        // - 80.
        stats = Grid(2, new(444, StatHeight), new(16, StatGap), fields);
    }

    public static SceneObject Build()
    {
        var popup = new HeroInfoPopup();
        var layer = Layer(Key, popup);
        popup.paper = Paper(layer, new(Width, 1440), popup.ClosePopup);
        // Relies on the paper having a child named Close.
        popup.exitButton = popup.paper.Find("Close")!;
        popup.tile.Self.LocalScale = new(1.54f);
        popup.upgradeSlider.Self.LocalScale = new(1.43f);
        popup.paper.With(
            popup.header.At(0, 0, Width, HeaderHeight),
            popup.heroNameText.At(438, 44, 420, 92),
            popup.cardNameBox.At(434, 134, 400, 64),
            popup.cardTypeText.At(458, 138, 352, 54),
            popup.aboutText.At(438, 206, 510, 160),
            Layer("Card", popup.tile).At(44, 57, 354, 439),
            popup.upgradeSlider.At(540, 421, 324, 42),
            popup.arenaText.At(430, 404, 520, 80),
            popup.stats.Pin(new(0.5f, 1), 0, -StatsTop),
            popup.upgradeButton,
            popup.useButton);
        popup.attackSpeedField.Self.With(UIInfo.Spot("Info.HitSpeed", side: 0.5f).Stretch());
        // Added after the card and the texts, so that these spots lie over what they explain.
        popup.paper.With(UIInfo.Spot("Info.Cost").At(20, 36, 110, 110), UIInfo.Spot("Info.Rarity").At(438, 132, 500, 56));
        // Makes the close button the last child, so that nothing added to the paper covers it.
        popup.exitButton.SiblingIndex = int.MaxValue;
        return layer.With(popup.paper);
    }

    /// <summary>The paper ends below the last button that there is.</summary>
    void Arrange()
    {
        // Two fields share a row, and an odd one takes a row of its own. With 5 fields that is 3
        // rows, so y starts at 536 + 3 * 148 + 20 = 1000. The upgrade button moves it to 1208, the
        // use button to 1376, and the paper becomes 1396 high.
        var rows = (fields.Count(static field => field.Self.Active) + 1) / 2;
        var y = StatsTop + rows * (StatHeight + StatGap) + 20;
        if (upgradeButton.Self.Active) Add(upgradeButton, 168);
        if (useButton.Self.Active) Add(useButton, 128);
        paper.Box().Height = y + 20;

        // Moves the shared y on, so the order of the calls is the order from top to bottom, and a
        // hidden button leaves no gap.
        void Add(ModifiedButton button, float height)
        {
            button.At(40, y, Width - 80, height);
            y += height + 40;
        }
    }

    /// <summary>
    /// Takes the frame of the rarity, with the number as index, and rounds only the upper corners,
    /// since the header lies at the top edge of the paper.
    /// </summary>
    static ShapeLook HeaderLook(int rarity) => Looks.Frames[rarity] with
    {
        Corners = new(64, 64, 0, 0),
        Rim = default,
        RimWidth = 0,
        Shadow = default,
        Sheen = Color.White.Fade(0.1f),
        SheenFrom = 100,
    };
}

/// <summary>A value of a card, and what the next level adds to it.</summary>
public sealed class StatField : BoxPart
{
    readonly Text statText = Label("", 44), nextStatText = Label("", 38, new(Palette.Gain));

    /// <summary>
    /// The field puts itself into a new scene object as one of its parts. That object isn't kept in
    /// a variable, because it is reached through Self from then on.
    /// </summary>
    public StatField(string icon, string words) => _ = new SceneObject("Stat")
    {
        this, new Shape(Looks.Tint), Icon(icon, 92).Pin(new(0, 0.5f), 16, 0),
        Shrinking(Label(words, 30, Letters.Soft)).At(126, 14, 310, 44), Shrinking(statText).At(126, 56, 230, 60),
        nextStatText.Pin(new(1, 0), -20, 18),
    };

    static Text Shrinking(Text text)
    {
        (text.Align, text.MinFontSize) = (TextAlign.Left, 24);
        return text;
    }

    /// <param name="value">A key of the text table, or anything else. What a card hasn't got is left out.</param>
    public void Show(string value, float gain = 0)
    {
        // An inactive field is also left out when Arrange counts the rows.
        Self.Active = value != CardValues.None;
        statText.Key = value;
        nextStatText.Self.Active = gain > 0;
        // At most one decimal, and none for whole numbers: 12 gives "+12" and 1234.56 gives
        // "+1,234.6" where English is set.
        nextStatText.Value = $"+{gain.ToString("#,0.#", Texts.Current.Culture)}";
    }
}
