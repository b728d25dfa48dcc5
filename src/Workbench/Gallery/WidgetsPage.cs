/*
 * Builds one long scrolling sheet of the game's widgets, section by section, and a popup that a
 * button on it opens. Fill defines the scene together with the loading of its icons and pictures;
 * Page then builds the popup and hands Parts the action that opens it. States that normally come
 * from play, such as pressed, busy, chosen or wrong, are set by hand while building. What moves
 * does so through small scenelets placed among the widgets, like Filling and AtStart.
 */
using Engine.Graphics;
using Engine.Interface;
using Game.Look;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Workbench.Gallery;

/// <summary>Every widget in all its states, and alive: press, slide, type, scroll.</summary>
static class WidgetsPage
{
    /// <summary>
    /// A card or chest added below needs its picture here as well, because Picture only asks the
    /// content to find it and doesn't load it.
    /// </summary>
    static readonly IEnumerable<string> pictures = new[]
    {
        "cards/knight", "cards/barbarian", "cards/wasp", "cards/toxic_turret", "cards/mega_mech", "cards/ozuren",
        "cards/bazooka_troop", "cards/cruiser_tank", "treasure/chest_mega", "treasure/chest_hyper", "treasure/chest_super",
    }.Select(name => $"pictures/{name}");

    public static void Fill(World world)
    {
        GameProgram.Define(world);
        world.Scenes.Define(new SceneDefinition("Widgets", () => [Page()], async _ =>
        {
            await Icons.Load();
            // Names that the content doesn't have are passed over, so a missing picture doesn't
            // stop the page from loading.
            foreach (var picture in pictures.Where(world.Content.Has)) await world.Content.Load<Texture>(picture);
        }));
        world.Scenes.Load("Widgets");
    }

    static SceneObject Page()
    {
        // Declared before it is built, because the popup's buttons need Close and Close needs the
        // popup. Both functions run on a tap, when the variable is set.
        SceneObject? popup = null;
        void Open() => popup!.Active = true;
        // Closing goes through the popup's motion instead of switching the object off at once, as
        // Open switches it on.
        void Close() => popup!.Require<PopupMotion>().Close();
        popup = Popup("Popup", new(820, 560), Close,
            Heading("Remove Okan?"), Body("You can still invite each other again later."),
            Row(
                Button("Common.Cancel", Looks.Pale.OnPaper(), Close),
                Button("Common.Ok", Looks.Sun.OnPaper(), Close))).Hidden();

        // The popup comes last in the sheet, after the parts that it has to cover.
        return Sheet("Widgets", 0, Layer("Sky", new Shape(new("#4A57CC"))), Parts(Open), popup);
    }

    static ScrollView Parts(Action openPopup) =>
        Scroll(Column(56,
            Column(0, Label("Brightfall", 104, Letters.Banner), Label("interface parts", look: Letters.Light)),
            Colors(), Type(), Buttons(), Rarities(), CardStates(), ChestSlots(), Plates(), Bars(), Controls(),
            SmallPopup(openPopup), Motions(), Things(), Signs()).Padded(new(24, 40)));

    /// <summary>
    /// The heading gets a box 1016 wide, since aligning it to the left shows only where the box is
    /// wider than the words.
    /// </summary>
    static SceneObject Section(string name, params ReadOnlySpan<IScenePart?> parts)
    {
        var heading = Heading(name, Letters.Outlined).Sized(1016, 70);
        heading.Align = TextAlign.Left;
        return Column(24, heading).With(parts);
    }

    static SceneObject Caption(string words) => Label(words, 28, Letters.Light).Sized(230, 36).Self;

    static SceneObject Colors()
    {
        static SceneObject Swatch(string name, Color color)
        {
            // The same colour at top and bottom takes the gradient out, so that the swatch shows
            // just the colour its code names.
            var look = Looks.Own with { Top = color, Bottom = color };
            // Cutting off the fraction is harmless with 255.5: a channel of 128/255 gives 128.25
            // and so 128, and 1 gives 255. With 255 a small rounding error could lose a step.
            var hex = $"#{(int)(color.R * 255.5f):X2}{(int)(color.G * 255.5f):X2}{(int)(color.B * 255.5f):X2}";
            return Plate(look, Column(-2, Label(name, 36, LettersOn(look)), Label(hex, 26, LettersOn(look)))).Sized(198, 138);
        }
        return Section("Colours",
            Row(10, Swatch("Ink", Palette.Ink), Swatch("Dusk", Looks.Dusk.Top), Swatch("Well", Palette.Well),
                Swatch("Paper", Color.White), Swatch("Tint", Palette.Tint)),
            Row(10, Swatch("Sun", Palette.Sun), Swatch("Leaf", Palette.Leaf), Swatch("Own", Palette.Own),
                Swatch("Foe", Palette.Foe), Swatch("Violet", Palette.Violet)));
    }

    static SceneObject Type()
    {
        var column = Column(8,
            Label("Battle 96", Letters.Battle), Title("Title 72"), Heading("Heading 50"), Label("Button 40", 40),
            Label("Label 32 · Şimdi değiştir"), Body("Body 33: Lobs heavy shells over walls."),
            Note("Note 28, hardly ever smaller"));
        // Moves the lines of the column to its left edge, so that the sizes can be compared from a
        // common start.
        column.Require<LineLayout>().Align = new(0, 0.5f);
        return Section("Type", Label("Victory 190", Letters.Result, Letters.Banner),
            Plate(Looks.Paper, column.Stretch(new Margins(40, 24))).Sized(1032, 510));
    }

    static SceneObject Motions()
    {
        var (shaker, toggle, words) = (new UIShaker(), Toggle(false), Label("chosen", 40, Letters.Light));
        // Begins with the "off" sprite because the toggle begins as false; the two have to agree
        // until the first change.
        var sound = Icon("sign_sound_off", 100);
        var switcher = new ToggleUIChanger
        {
            toggle = toggle, imageToChange = sound,
            onSprite = Icons.Get("sign_sound"), offSprite = Icons.Get("sign_sound_off"),
        };
        var color = new ButtonTextColorChanger { theText = words, unSelectedColor = Palette.Line };
        // The cast gives the choice between two methods a type; the chosen one is then called at
        // once, on each change of the toggle.
        toggle.Changed.Add(isOn => ((Action)(isOn ? color.SelectedColor : color.UnSelectedColor))());
        return Section("Motions and switches",
            Row(60, Icon("bell", 120).With(new GlitchFadeInOut()), Icon("star", 120).With(new ScaleInOutAnimation()), Icon("gift", 120).With(shaker),
                Layer("Frame", Icon("map", 200).With(new RectScaler { ScalingPercentage = 80 }).Pin(new(0.5f))).Sized(120, 120),
                Button("Shake", Looks.Sky, shaker.StartShaking)),
            Row(40, toggle, sound.With(switcher), words.With(color), GameCore.UI.UIInfo.Spot("Info.Cost").With(Icon("sign_info", 80)).Sized(80, 80)));
    }

    static SceneObject Buttons()
    {
        static SceneObject Four(string words, ShapeLook look)
        {
            // Makes a new button on each call, since the four states need four separate objects.
            Button Make() => Button(words, look).Sized(240, 112);
            var (held, off, busy) = (Make(), Make(), Make());
            // Pressed from code and not released here, so it stays in its pressed state for the
            // page.
            held.OnPress(new Pointer(-1));
            off.Interactable = false;
            // Busy is a state of the face below the button and not of the button itself, so the
            // face has to be there already.
            busy.Self.GetBelow<ButtonFace>()!.IsBusy = true;
            return Row(24, Make(), held, off, busy);
        }
        // The captions stand over their buttons because the steps agree: 230 + 34 and 240 + 24 are
        // both 264.
        return Section("Buttons",
            Row(34, Caption("ready"), Caption("pressed"), Caption("disabled"), Caption("busy")),
            Four("Play", Looks.Sun), Four("Buy", Looks.Leaf), Four("Use", Looks.Sky),
            Four("Pass", Looks.Violet), Four("Delete", Looks.Coral), Four("Later", Looks.Pale),
            Row(24,
                Button("Battle", Looks.Sun, size: Letters.Battle).Sized(560, 172),
                IconButton("sign_gear", Looks.Sky),
                IconButton("sign_cross", Looks.Coral),
                Button(Looks.Leaf, null, Row(8, Icon("gem", 62), Label("16", 44))).Sized(168, 112)));
    }

    /// <summary>
    /// The cells are 1.3 times a tile, the same factor by which Large scales its card; change both
    /// together.
    /// </summary>
    static SceneObject Rarities() => Section("Six rarities", Grid(3, CardTile.Size * 1.3f, new(50, 40),
        Large("Common", 0, 1, 2, "bazooka_troop"), Large("Uncommon", 1, 2, 4, "toxic_turret"),
        Large("Rare", 2, 3, 3, "knight"), Large("Epic", 3, 4, 5, "cruiser_tank"),
        Large("Legendary", 4, 5, 6, "ozuren"), Large("Mythic", 5, 6, 5, "mega_mech")));

    /// <summary>
    /// The card is wrapped in a layer, so that the grid arranges the layer while the scale stays on
    /// the card.
    /// </summary>
    static SceneObject Large(string name, int rarity, int level, int cost, string figure)
    {
        var card = Card(name, rarity, level, cost, figure);
        card.Self.LocalScale = new(1.3f);
        return Layer("Large", card);
    }

    /// <summary>
    /// The texts are plain values written into the tile. The figure stays without a sprite if its
    /// picture isn't found.
    /// </summary>
    static CardTile Card(string name, int rarity, int level, int cost, string figure)
    {
        var card = new CardTile { Rarity = rarity };
        (card.Words.Value, card.Level.Value, card.Cost.Value) = (name, $"{level}", $"{cost}");
        card.Figure.Sprite = Picture($"cards/{figure}");
        return card;
    }

    /// <summary>
    /// Looks in the current world, so it has to be called while the page's own world is running.
    /// The result is null for a picture that isn't there.
    /// </summary>
    static Sprite? Picture(string name) => World.Current.Content.Find<Sprite>($"pictures/{name}");

    static SceneObject CardStates()
    {
        // Pinned to the upper right corner and pushed 18 units outwards, so that the badge
        // overhangs the card.
        var fresh = Card("Legendary", 4, 1, 4, "ozuren").With(Badge("New", out _).Pin(new(1, 1), 18, 18));
        var chosen = Card("Uncommon", 1, 7, 2, "toxic_turret");
        var waiting = Card("Common", 0, 3, 4, "barbarian");
        var locked = Card("Dungeon", 3, 1, 1, "mega_mech");
        chosen.IsChosen = true;
        waiting.Paid = 0.6f;
        locked.IsLocked = true;
        // The copies show three cases: 6 of 10 is too few, 30 of 20 is more than enough, and 0 of
        // 0 stands for a card with nothing left to collect. The locked card has a gap where the
        // others have a bar, which keeps its caption in line.
        return Section("Card states",
            Row(24,
                Column(16, Card("Epic", 3, 4, 4, "cruiser_tank"), CopiesBar(6, 10), Caption("collecting")),
                Column(16, Card("Rare", 2, 5, 4, "knight"), CopiesBar(30, 20), Caption("can upgrade")),
                Column(16, Card("Rare", 2, 14, 3, "wasp"), CopiesBar(0, 0), Caption("complete")),
                Column(16, locked, new SceneObject("Gap").Sized(210, 42), Caption("locked"))),
            Row(24,
                Column(16, fresh, Caption("new")), Column(16, chosen, Caption("chosen")),
                Column(16, waiting, Caption("waits for energy")),
                Column(16, EmptySlot(Icon("sign_plus", 84)).Sized(230, 285), Caption("empty"))));
    }

    /// <summary>
    /// One slot for each stage of a chest: ready to open, counting down with a price beside it,
    /// still closed with its full time, and empty.
    /// </summary>
    static SceneObject ChestSlots() => Section("Chest slots", Row(24,
        ChestSlot(Looks.Sun, Picture("treasure/chest_hyper"), Label("Open!", 44)),
        ChestSlot(Looks.Sky, Picture("treasure/chest_mega"), Label("3h 12m", 36, Letters.Light), Price("gem", "16")),
        ChestSlot(Looks.Violet, Picture("treasure/chest_super"),
            Label("Super", 36, Letters.Light), Label("2 h", 30, Letters.Light)),
        EmptySlot(Column(12, Silhouette(Picture("treasure/chest_super"), 126), Label("Empty", 36, Letters.Light)))));

    static SceneObject Plates()
    {
        // The purses hand out their texts, which are filled in just below. Their buttons get
        // actions that do nothing.
        var purses = Row(24, Purse("coin", out var coins, () => { }), Purse("gem", out var gems, () => { }),
            Star("7", Palette.Own, out _), Star("12", "#FF8A2A", out _));
        (coins.Value, gems.Value) = ("12 480", "365");
        // Both halves are 500 wide, and the small plates add up to the same: 242 + 16 + 242.
        return Section("Panels",
            Row(32,
                Plate(Looks.Paper,
                    Pennant("Settings"), Plate(Looks.Tint, Label("Tint row")).Stretch(new Margins(36, 112, 36, 58)))
                    .Sized(500, 310),
                Column(32,
                    Plate(Looks.Dusk, Label("Dusk: values", 38, Letters.Light)).Sized(500, 132),
                    Row(16,
                        Plate(Looks.Own, Label("Own", 42, Letters.Light)).Sized(242, 136),
                        Plate(Looks.Foe, Label("Foe", 42, Letters.Light)).Sized(242, 136)))),
            Toast("Code copied"), purses);
    }

    /// <summary>
    /// A changed copy of the sun fill with a white rim and no edge; the shared look stays as it is.
    /// </summary>
    static readonly ShapeLook twice = Looks.SunFill with { RadiusShare = 0.36f, Rim = Color.White, RimWidth = 5, Edge = default };

    static SceneObject Bars()
    {
        var energy = new EnergyBar().Sized(856, 68);
        // Pinned to the middle of the bar's left end and moved 64 units further left, so that it
        // sits across the end.
        energy.With(EnergyCost(4, 116).Pin(new(0, 0.5f), -64, 0));
        // Filling is placed in the row beside the bar that it drives, because it has to be part of
        // the scene to be updated.
        return Section("Bars",
            Row(32, Bar(0.62f, "310/500", Looks.BlueFill), Bar(0.7f, "7/10", Looks.SunFill)),
            Row(32, Bar(0.68f, "34/50", Looks.BlueFill),
                Bar(1, "50/50", Looks.LeafFill).With(UpgradeArrow().Pin(new(0, 0.5f), -6, 4, 48, 50))),
            Row(8, new Filling { Bar = energy }, energy, Plate(twice, Label("×2", 40)).Sized(96, 70)));
    }

    /// <summary>Fills the energy as in a match, again and again.</summary>
    sealed class Filling : Scenelet
    {
        public required EnergyBar Bar { get; init; }

        /// <summary>
        /// Starts at 2.7 and gains one cell in two seconds: after 4 seconds it is 4.7. The
        /// remainder is taken by one more than the number of cells, so the value runs past a full
        /// bar for two seconds before it falls back to 0.
        /// </summary>
        protected override void OnUpdate() => Bar.Value = (float)(World.Time.Now / 2 + 2.7) % (EnergyBar.Cells + 1);
    }

    static SceneObject Controls()
    {
        var (typing, wrong) = (Input("Your name", 12), Input("Your name", 12));
        typing.Value = "Mara";
        wrong.Value = "Ma";
        // The error is switched on by hand; nothing here checks the length of "Ma" against the
        // sentence beside it.
        wrong.Self.Require<InputFace>().HasError = true;
        return Section("Controls",
            Tabs(null, "Friends", "Inbox", "Clan"),
            Row(28, Toggle(true), Toggle(false), Slider(0.55f), Badge("3", out _), Badge("99+", out _)),
            Row(32, new AtStart(typing.Focus), Input("Your name", 12), typing),
            Row(32, wrong, Layer("Sentence", Label("At least four letters", 34, Letters.Light).Pin(new(0, 0.5f))).Sized(500, 108)));
    }

    /// <summary>
    /// Lets the field take the focus when the scene starts, since it isn't in a scene yet while
    /// Controls builds it.
    /// </summary>
    sealed class AtStart(Action work) : Scenelet
    {
        protected override void OnStart() => work();
    }

    /// <summary>
    /// Only Remove does anything: it opens the real popup, which asks the same question. Keep and
    /// Cancel have no action and are there for their looks.
    /// </summary>
    static SceneObject SmallPopup(Action open) => Section("Small popup and search", Row(32,
        Plate(Looks.Paper, Column(30, Heading("Remove Okan?"), Body("You can still invite each other again later."),
            Row(20,
                Button("Keep", Looks.Pale.OnPaper()).Sized(206, 112),
                Button("Remove", Looks.Coral.OnPaper(), open).Sized(206, 112)))
            .Stretch(new Margins(36, 30, 36, 40))).Sized(500, 410),
        Plate(Looks.Dusk, Column(22,
            Layer("Ring",
                Glow(Palette.SunText.Fade(0.45f)).Stretch(-44), Layer("Turning", new WaitingRing()), Icon("shard", 106))
                .Sized(176, 176),
            Label("Searching… 0:08", 34, Letters.Light),
            Button("Cancel", Looks.Pale.OnPaper()).Sized(280, 96))).Sized(500, 410)));

    /// <summary>
    /// Leaves out the signs, which have a grid of their own, and the names ending in "_plain".
    /// </summary>
    static SceneObject Things() =>
        Section("Icons", IconGrid(8, 104, name => !name.StartsWith("sign_") && !name.EndsWith("_plain")));

    /// <summary>
    /// Has no heading, so the signs read as a continuation of the icons above them.
    /// </summary>
    static SceneObject Signs() => IconGrid(10, 68, name => name.StartsWith("sign_"));

    static SceneObject IconGrid(int columns, float size, Func<string, bool> takes)
    {
        // Spreads the columns over the full 1032 units: 8 of 104 leave (1032 - 832) / 7 = 28.6
        // between them, 10 of 68 leave 39.1. It needs at least two columns, as one would divide by
        // zero.
        var gap = (1032 - columns * size) / (columns - 1);
        return Grid(columns, new(size), new(gap, 28), [.. Icons.Names.Where(takes).Select(name => Icon(name, size))]);
    }
}
