using _Scripts.ShopSystem;
using Engine.Interface;
using PopupSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.Panels;

/// <summary>What the shop looks like.</summary>
public sealed partial class ShopPanel
{
    const float Top = 256, Footer = 208, Gap = 24, TitleHeight = 84;

    /// <summary>The sections in which this backend sells something, from the top down.</summary>
    readonly ShopCategory[] shown = [.. Enum.GetValues<ShopCategory>().Where(Sells)];
    readonly FlyingPurses purses = new();
    Tabs tabs = null!;
    ScrollView scroll = null!;
    Tween gliding;

    /// <summary>Where a tap on a tab has led: it stays lit until one scrolls on.</summary>
    float? restsAt;
    bool isFollowing;

    public static string[] Needs => ShopPictures.Needs;

    public static ShopPanel Build()
    {
        var panel = new ShopPanel { PanelName = "ShopPanel" };
        foreach (var section in panel.shown) panel.sections[section] = new SceneObject($"{section}").Sized(1080, 0);
        panel.tabs = Tabs(panel.OnTab, [.. panel.shown.Select(static section => $"Shop.{section}")]).At(24, 160, 1032, 92);
        panel.scroll = Scroll(Column(0, [.. panel.sections.Values]).Padded(new(0, 12, 0, 60))).Stretch(new Margins(0, Top, 0, Footer));
        Layer("ShopPanel", panel, MainPanel.Upright(panel.scroll, panel.tabs, panel.purses));
        return panel;
    }

    // ---- Sections ----

    void Fill(ShopCategory section)
    {
        if (!sections.TryGetValue(section, out var place)) return;
        place.DestroyChildren();
        var y = section switch { ShopCategory.Offers => FillOffers(place), ShopCategory.Daily => FillDaily(place), _ => FillPacks(place, section) };
        place.Box().Height = y + 4;
    }

    float FillOffers(SceneObject place)
    {
        var y = 20f;
        List<SceneObject> packs = [];
        TimedOffers.Shown = null;
        foreach (var (product, shelf) in On(ShopCategory.Offers))
        {
            if (!IsOffered(product, shelf)) continue;
            var ends = Purchases.RowOf(product)!.Offer;
            if (IsTimed(ends)) TimedOffers.Shown = ends;
            if (product.ItemType == VelnorHttpService.Velnor.InventoryService.Dto.ItemType.BattlePass)
                Add(ShopBanner.Pass(product, hasPass, OpenPass));
            else if (Purchases.RowOf(product)!.Limit == 1 && !shelf.Offer.ToString().StartsWith("Update", StringComparison.Ordinal))
                Add(ShopBanner.Offer(product, shelf, () => TimedOffers.Left(ends)));
            else packs.Add(ShopItem.Build(product, shelf, isTip: false));
        }
        return y + Lay(place, packs, y, ShopItem.High);

        void Add(SceneObject banner)
        {
            place.With(banner.At(24, y, ShopItem.Wide, ShopBanner.Height));
            y += ShopBanner.Height + Gap + 16;
        }
    }

    static bool IsTimed(string? offer) => GameTables.Current.Boosters.Any(booster => booster.Name == offer);

    static bool IsOffered(ProductDto product, ShopData shelf) =>
        OfferLadder.Shows(shelf.Offer) && Purchases.Left(product) != 0
        && Purchases.RowOf(product)!.Offer is var offer && (!IsTimed(offer) || TimedOffers.Left(offer) is not null);

    static void OpenPass() => _ = PopupManager.Show<BattlePassPopupPanel>(BattlePassPopupPanel.Key);

    float FillDaily(SceneObject place)
    {
        place.With(Title("Shop.DailyDeals"));
        if (_dailyOfferDto is not null)
            place.With(Plate(new(Palette.Well.Fade(0.55f), 26), new LineLayout { Margins = new(28, 12), Spacing = 14 },
                Icon("sign_clock", 44), Label("", 34, Letters.Light).Counts(LeftToday)).Fitted().Pin(new(1, 1), -24, -4));
        var deals = _dailyOfferDto is { } offer
            ? offer.Items.Select((item, i) => DailyShopItem.Build(item, i, offer.Id!))
            : Enumerable.Range(0, 6).Select(static _ => DailyShopItem.LockItem(0));
        return TitleHeight + Lay(place, [.. deals], TitleHeight, ShopItem.Deal);
    }

    float FillPacks(SceneObject place, ShopCategory section)
    {
        place.With(Title($"Shop.{section}"));
        var tip = section == ShopCategory.Gems ? Preferences.Current.GetInt(GemPackage) + 1 : -1;
        return TitleHeight + Lay(place, [.. On(section).Select((pack, i) => ShopItem.Build(pack.Product, pack.Shelf, i == tip))], TitleHeight,
            section == ShopCategory.Chests ? ShopItem.High : ShopItem.Low);
    }

    /// <summary>What is for sale there, in the order of the shelves.</summary>
    static IEnumerable<(ProductDto Product, ShopData Shelf)> On(ShopCategory section) =>
        from shelf in GameTables.Current.Shelves
        where shelf.Section == section
        let product = Shop?.Find(shelf.Product)
        where product is not null
        select (product, shelf);

    /// <summary>Whether there can be anything. The deals of the day come by themselves.</summary>
    public static bool Sells(ShopCategory section) =>
        section == ShopCategory.Daily || Shop?.GetShopItems() is not { Count: > 0 } || On(section).Any();

    static Text Title(string words) => Heading(words, Letters.Outlined).Pin(new(0, 1), 32, -12);

    /// <summary>Rows of three. Tells how high they are.</summary>
    static float Lay(SceneObject place, IReadOnlyList<SceneObject> tiles, float y, float height)
    {
        for (var i = 0; i < tiles.Count; i++) place.With(tiles[i].At(24 + i % 3 * (ShopItem.Width + Gap), y + i / 3 * (height + Gap), ShopItem.Width, height));
        return (tiles.Count + 2) / 3 * (height + Gap);
    }

    // ---- Scrolling ----

    void OnTab(int tab)
    {
        if (!isFollowing) ScrollDownToArea(shown[tab]);
    }

    /// <summary>Glides to a section and lights its tab.</summary>
    public void ScrollDownToArea(ShopCategory section)
    {
        if (!sections.ContainsKey(section)) section = shown[0];
        Light(section);
        var range = Math.Max(1, scroll.Content.Size.Y - scroll.Box.Size.Y);
        restsAt = Math.Clamp(TopOf(section) - 8, 0, range);
        gliding.Kill();
        gliding = scroll.Run(() => scroll.VerticalPosition, 1 - restsAt.Value / range, 0.45f, at => scroll.VerticalPosition = at, Ease.InOutCubic).RealTime();
    }

    float TopOf(ShopCategory section) => -sections[section].LocalPosition.Y - sections[section].Box().Area.Max.Y;

    void Light(ShopCategory section)
    {
        isFollowing = true;
        var tab = Array.IndexOf(shown, section);
        if (tabs.Chosen != tab) tabs.Chosen = tab;
        isFollowing = false;
    }

    protected override void OnLateUpdate()
    {
        if (!_isInitialized || gliding.IsPlaying) return;
        if (TimedOffers.Shown is { } offer && TimedOffers.Left(offer) is null) Fill(ShopCategory.Offers); // its time is up
        var room = scroll.Content.Size.Y - scroll.Box.Size.Y;
        var y = (1 - scroll.VerticalPosition) * room;
        if (restsAt is { } rest && Math.Abs(rest - y) < 30) return;
        restsAt = null;
        var seen = shown[0];
        foreach (var section in shown)
            if (TopOf(section) <= y + 300) seen = section;
        Light(y >= room - 4 ? shown[^1] : seen);
    }
}
