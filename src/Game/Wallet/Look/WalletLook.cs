using Engine.Graphics;
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Game.Wallet;

/// <summary>What the screens around the wallet are made of.</summary>
static class WalletLook
{
    public const string Wallet = "pictures/treasure/wallet", Key = "pictures/treasure/key";

    const int Bright = 5;
    static readonly Color sign = "#5A30BC";
    static readonly ShapeLook rays = new(Color.White.Fade(0.16f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 20 };

    public static readonly string[] Needs = ["pictures/icons", Wallet, Key];

    /// <summary>A screen under the evening sky. Places count from the upper left corner.</summary>
    public static SceneObject Page(params ReadOnlySpan<IScenePart?> parts) => Sheet("Wallet", 0,
        Layer("Sky", new Shape(new(default) { Fill = Palette.Evening })), Layer("Streaks", new FallingLight()), MainPanel.Upright(parts));

    public static ModifiedButton BackButton(Action back) =>
        Button(Looks.Pale, back, Icon("sign_left", 64).Tinted(sign)).Sounding(SoundType.WindowClose).Named("Back").At(24, 40, 112, 112);

    public static Text Title(string words, float y) => Widgets.Title(words, Letters.Outlined).At(0, y, 1080, 96);

    public static Shape Halo(float y) => Glow("#FFD98A80").At(140, y, 800, 640);

    public static SceneObject Rays(float y) => Layer("Rays", new TurningRays(rays)).At(-760, y - 1300, 2600, 2600);

    // ---- Letters in place of other people's marks ----

    /// <summary>The face of a wallet or an account: a colour as of a rarity, from 0 to 5.</summary>
    public static ShapeLook Face(int rarity, float radius = 34)
    {
        var frame = Looks.Frames[rarity];
        return new(Color.Lerp(frame.Top, Color.White, 0.1f), Color.Lerp(frame.Top, frame.Bottom, 0.22f), radius)
        {
            Edge = Color.White.Fade(0.4f), EdgeHeight = Bright,
        };
    }

    public static SceneObject Letter(string name, int rarity, float size = 104) =>
        Plate(Face(rarity, size / 3), Label(name[..1], size * 0.58f, Letters.Light).Stretch()).Named("Letter").Sized(size, size);

    /// <summary>A picture that the registry delivers; until it comes, what lies below is seen.</summary>
    public static SceneObject Logo(Func<Sprite?> find, float radius)
    {
        var image = new Image { CatchesInput = false };
        var logo = Layer("Logo", new Mask { Radius = radius }, image.Stretch());
        return Layer("Registry", logo.Hidden()).Follows(find, picture => (image.Sprite, logo.Active) = (picture, picture is not null));
    }

    /// <summary>The tile of a wallet program.</summary>
    public static ModifiedButton App(string name, int face, Action choose, Func<Sprite?> picture) =>
        Button(Looks.Pale, choose, Letter(name, face).With(Logo(picture, 34)).Pin(new(0.5f, 1), 0, -16, 104, 104),
            Label(name, 32).Pin(new(0.5f, 0), 0, 16)).Named(name);

    static readonly ShapeLook ether = Coin("#6FB1FF", "#2F74F0", "#1C4FD0"), matic = Coin("#B084FF", "#7F4FE6", "#42209A"),
        bnb = Coin("#FFA94D", "#D9730D", "#9C4203");

    static ShapeLook Coin(Color top, Color bottom, Color lip) =>
        new(top, bottom, 26) { RadiusShare = 0.36f, Lip = lip, LipShare = 0.1f, Edge = Color.White.Fade(0.4f), EdgeHeight = 4 };

    static ShapeLook CoinLook(string coin) => coin switch { "MATIC" => matic, "BNB" => bnb, _ => ether };

    /// <summary>Stands for the coin of a network.</summary>
    public static SceneObject Coin(WalletSessionInfo.Networks network, float size = 72)
    {
        var coin = NetworkName.Of(network).Coin;
        return Plate(CoinLook(coin), Label(coin[..1], size * 0.55f, Letters.Light).Stretch(new Margins(0, 0, 0, size * 0.08f))).Named("Coin").Sized(size, size);
    }

    /// <summary>The same, for a network that changes.</summary>
    public static SceneObject Coin(Func<WalletSessionInfo.Networks> network, float size = 72)
    {
        var (shape, letter) = (new Shape(ether), Label("E", size * 0.55f, Letters.Light).Stretch(new Margins(0, 0, 0, size * 0.08f)));
        return Layer("Coin", shape, letter).Sized(size, size).Follows(network, now =>
        {
            var coin = NetworkName.Of(now).Coin;
            (shape.Look, letter.Value) = (CoinLook(coin), coin[..1]);
        });
    }

    // ---- How something stands ----

    public static SceneObject Disc(in ShapeLook look, string icon, float size)
    {
        var round = look with { Radius = size / 2, RadiusShare = 0.5f, LipShare = 0, Glint = default, Sheen = default, RimWidth = size > 100 ? 8 : 0 };
        if (size <= 100) round = round with { Shadow = default };
        return Plate(round, Icon(icon, size * 0.6f).Tinted(LettersOn(look).Color)).Named("State").Sized(size, size);
    }

    public static readonly (string Icon, ShapeLook Look)[] States = [("sign_check", Looks.Leaf), ("sign_clock", Looks.Sun), ("sign_cross", Looks.Coral)];

    /// <summary>Words of any length: nobody signs what he can't read.</summary>
    public static ScrollView Reading(Text words)
    {
        var view = Scroll(Layer("Words", new LineLayout { IsVertical = true, Stretches = true }, words));
        return view.Follows(() => words.Value, _ => view.VerticalPosition = 1);
    }

    /// <summary>A line of a plate: what it is, and what it says.</summary>
    public static SceneObject Line(string name, Text value) =>
        Plate(Looks.Tint with { Radius = 28 }, Label(name, 32, Letters.Soft).Pin(new(0, 0.5f), 32), value.Pin(new(0, 0.5f), 192)).Named(name);
}
