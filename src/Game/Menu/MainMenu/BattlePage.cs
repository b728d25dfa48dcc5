using ChestSystem;
using Engine.Graphics;
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The page that the game opens with: who one is, where one stands, and the one next step.</summary>
public static class BattlePage
{
    public static readonly string[] Needs =
        ["pictures/icons", "pictures/cards/knight", .. ChestPictures.All];

    /// <param name="before">How the player stood when he looked last: what is new arrives before his eyes.</param>
    /// <param name="onBattle">The player wants to fight.</param>
    /// <param name="onClosed">The player pressed something that is not open to him.</param>
    public static SceneObject Build(PlayerSummary player, PlayerSummary before, Action onBattle, Action onClosed) => Layer("BattlePage",
        Layer("Top",
            Purses(player, before, onClosed), Profile(player, before), Tools(player, onClosed), Pass(player, Opening("CrownPassPopup")),
            IconButton("podium", Looks.Pale, onClosed).Named("Leaderboard").At(24, 420, 118, 118),
            Marked(IconButton("letter", Looks.Pale, onClosed).Named("Inbox").At(938, 420, 118, 118), player.NewMails)),
        BottomGroup(
            Label($"Menu.Arena.{player.Arena}", 60, Letters.Outlined).Named("Arena").Pin(new(0, 1), 40, -970),
            TrophyRoad(player),
            SideButton("journey", "Menu.Journey", Opening("KingsJourneyPopup")).At(24, 1208, 208, 156),
            Button("Menu.Battle", Looks.Sun with { RimWidth = 8 }, onBattle, Letters.Battle).Sounding(SoundType.BattleButton).Named("Battle").At(260, 1196, 560, 172),
            SideButton("gift", "Menu.Daily", Opening("DailyReward")).At(848, 1208, 208, 156),
            ChestAreaController.Build()));

    static Action Opening(string popup) => () => PopupSystem.PopupManager.Instance?.OpenPopup(popup);

    /// <summary>Keeps its distance from the lower edge on longer screens; places in it count as on the usual one.</summary>
    static SceneObject BottomGroup(params ReadOnlySpan<IScenePart?> parts) =>
        new SceneObject("Bottom").Pin(new(0.5f, 0), 0, 0, 1080, 1920).With(parts);

    static SceneObject Purses(PlayerSummary player, PlayerSummary before, Action onMore)
    {
        var (coins, gems) = (Purse("coin", out var coinCount, onMore), Purse("gem", out var gemCount, onMore));
        coinCount.With(new RunningNumber { Text = coinCount, From = before.Coins, To = player.Coins });
        gemCount.With(new RunningNumber { Text = gemCount, From = before.Gems, To = player.Gems });
        var experience = Bar((float)player.Experience / player.NextLevel, "", Looks.BlueFill).At(110, 50, 200, 20);
        return Layer("Purses",
            Plate(Looks.Dusk, Label($"{player.Experience}/{player.NextLevel}", 28, Letters.Light).At(110, 6, 200, 40), experience)
                .Named("Experience").At(24, 44, 322, 88),
            Star($"{player.Level}", Palette.Own, out _).At(22, 36, 104, 104),
            coins.At(386, 44, 324, 88), gems.At(746, 44, 310, 88));
    }

    static SceneObject Profile(PlayerSummary player, PlayerSummary before)
    {
        var face = new Image { Sprite = Picture("pictures/cards/knight"), KeepsAspect = true, CatchesInput = false }.Stretch(-6);
        var trophies = Label("", 46);
        trophies.With(new RunningNumber { Text = trophies, From = before.Trophies, To = player.Trophies });
        var name = Label(player.Name ?? "Menu.Guest", 42);
        var names = Column(-6, name, player.Clan.Length > 0 ? Note(player.Clan) : null).Pin(new(0, 0.5f), 124, 4);
        names.Require<LineLayout>().Align = new(0, 0.5f);
        return Plate(Looks.Paper with { Radius = 36, Rim = Color.White, RimWidth = 5 },
            Plate(Looks.Own with { Radius = 22 }, Layer("Face", new Mask(), face)).At(16, 12, 88, 88), names,
            Row(8, Icon("trophy", 70), trophies).Pin(new(1, 0.5f), -40, 2)).Named("Profile").At(24, 156, 620, 112);
    }

    static SceneObject Tools(PlayerSummary player, Action onPress) => Layer("Tools",
        Marked(IconButton("friends", Looks.Sky, onPress).Named("Friends").At(668, 156, 118, 112), player.NewFriends),
        IconButton("sign_gear", Looks.Sky, onPress).Sounding(SoundType.SettingsPopupOpening).Named("Settings").At(803, 156, 118, 112),
        IconButton("sign_menu", Looks.Sky, onPress).Named("More").At(938, 156, 118, 112));

    static Button Pass(PlayerSummary player, Action onPress)
    {
        const int crowns = 10;
        return Button(Looks.Violet with { Radius = 40 }, onPress,
            Icon("crown", 104).At(18, -4, 104, 104),
            Label("Menu.Pass", 38, Letters.Light).Pin(new(0, 1), 140, -8),
            Bar((float)player.PassCrowns / crowns, $"{player.PassCrowns}/{crowns}", Looks.SunFill).At(140, 56, 640, 36),
            Star($"{player.PassStep}", "#FF8A2A", out _).At(786, 4, 92, 92),
            ChestImage("mega").At(892, -14, 128, 116)).Named("Pass").At(24, 292, 1032, 112);
    }

    /// <summary>The way through the player's arena, with what waits along it.</summary>
    static SceneObject TrophyRoad(PlayerSummary player)
    {
        var arena = GameTables.Of(World.Current.Options.AssetFolder).ArenaAt(player.Trophies);
        var share = (float)(player.Trophies - arena.Trophies) / (arena.Road[^1].At - arena.Trophies);
        var road = Plate(Looks.Dusk with { Radius = 40 }, Bar(share, "", Looks.BlueFill).At(80, 36, 830, 30)).Named("TrophyRoad");
        var next = arena.Road.FirstOrDefault(step => step.At > player.Trophies);
        for (var i = 0; i < arena.Road.Count; i++)
        {
            var (x, step) = (80 + 830f * (i + 1) / arena.Road.Count, arena.Road[i]);
            var (isReached, isNext) = (step.At <= player.Trophies, step == next);
            var size = isNext ? 104 : 62;
            var look = isNext ? Looks.Sun with { Radius = 26, LipShare = 0 } : (isReached ? Looks.Leaf : Looks.Pale) with { LipShare = 0, RadiusShare = 0.5f };
            var label = Label($"{step.At}", 28, isNext ? new(Palette.SunText) : Letters.Light);
            road.With(
                Plate(look with { Glint = default, Sheen = default },
                    (isReached ? Icon("sign_check", 44) : PictureOf(step.Reward)).Stretch(isNext ? 12 : 9)).At(x - size / 2, (isNext ? 28 : 51) - size / 2, size, size),
                label.At(x - 60, 78, 120, 40));
        }
        return road.With(Icon("trophy", 76).At(10, 12, 76, 76), Label($"{arena.Trophies}", 28, Letters.Light).At(-12, 78, 120, 40))
            .At(24, 1044, 1032, 120);
    }

    static Image PictureOf(Reward reward) => reward switch
    {
        { Chest: { } kind } => ChestImage(kind.ToLowerInvariant()),
        { Coins: > 0 } => Icon("coin", 44),
        { Gems: > 0 } => Icon("gem", 44),
        _ => Icon("cards", 44),
    };

    static Button SideButton(string icon, string words, Action onPress) =>
        Button(Looks.Pale, onPress, Icon(icon, 104).Pin(new(0.5f, 1), 0, 22, 104, 104), Label(words, 32).Pin(new(0.5f, 0), 0, 8));

    static Image ChestImage(string kind) =>
        new Image { Sprite = Picture(ChestPictures.Of(kind)), KeepsAspect = true, CatchesInput = false }.Named("Chest");

    static T Marked<T>(T element, int count) where T : IScenePart =>
        count > 0 ? element.With(Badge($"{count}", out _).Pin(new(1, 1), 14, 14)) : element;

    static Sprite? Picture(string key) => World.Current.Content.Find<Sprite>(key);
}
