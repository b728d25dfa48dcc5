using _Scripts.ShopSystem;
using Engine.Interface;
using GameCore.Panels;
using GameCore.UI;
using VelnorHttpService;
using VelnorHttpService.Velnor.AuthService;

namespace Workbench.Play;

/// <summary>
/// A scripted player buys one of each kind and takes every kind of reward on the real screens: with one tap, with two at
/// once, and with a backend that dies under his finger. Each time the ledger must tell of it once, and the screens the same.
/// </summary>
sealed partial class SpendBench(PlayedGame game)
{
    const double Patience = 5;

    enum Way { Killed, TwiceAtOnce, Plainly }

    /// <summary>What is tapped on the way from a tile to the thing.</summary>
    static readonly string[] withGems = ["Buy"], withMoney = ["Buy", "Pay"], forPass = ["Unlock", "Pay"];

    readonly Books books = new(game);

    Person Person => game.Person;

    public static void Run(Arguments arguments)
    {
        using var game = new PlayedGame(arguments);
        game.World.Run(() => PlayBench.TakeOwnBackend(isNew: false));
        GameProgram.Start(game.World);
        try
        {
            new SpendBench(game).Spend(arguments["only"]);
        }
        finally
        {
            game.Save();
        }
    }

    void Spend(string? only)
    {
        Person.WaitForMenu();
        Person.Wait(3);
        Person.Tap("Menu.Shop");
        Look(1.5);
        if (only != "letters")
        {
            Buy("battlepass_sessional", forPass, Way.Killed);
            Person.Tap("Close");
            Person.Wait(1);
        }
        if (only is null or "shop") BuyOneOfEach();
        if (only is null or "shop") PayAndLeave();
        if (only is null or "rewards") TakeAllRewards();
        if (only is null or "letters") TakeAllLetters();
        Console.WriteLine("Ledger and screens agree.");
    }

    void BuyOneOfEach()
    {
        Take("Deal0", [], Way.TwiceAtOnce);
        Take("Deal1", withGems, Way.Killed);
        foreach (var way in Enum.GetValues<Way>())
        {
            Buy("720_gem", withMoney, way);
            Buy("1000_coin", withGems, way);
            Buy("lightning_chest", withGems, way);
            Buy("vln_weekly_offer_support_pack_product", withMoney, way);
        }
    }

    /// <summary>The window is closed while it pays; then somebody else signs in. Who has paid gets it all the same, at the latest when he is back.</summary>
    void PayAndLeave()
    {
        const string product = "240_gem", deed = $"bought/{product}/";
        var before = books.Deeds(deed);
        OpenPayment(product);
        Person.Tap("Pay");
        game.World.Run(static () => PopupSystem.PopupManager.Instance!.ClosePopup(GameCore.UI.PaymentPopup.Key));
        Person.WaitFor($"{product} after its window was closed", () => books.Deeds(deed) > before, 30);
        Look(2);
        Settle($"{product}, window closed", deed, before, Way.Plainly);

        var mine = game.World.Run(static () => (HttpUtils.GetToken(), HttpUtils.GetRefreshToken()));
        before = books.Deeds(deed);
        OpenPayment(product);
        Person.Tap("Pay");
        var guest = game.World.Run(static () =>
        {
            HttpUtils.ClearToken();
            return AuthService.Instance.GuestAuthAsync(new());
        });
        Person.WaitFor("another player", () => guest.IsCompleted, 30);
        game.World.Run(static () => ShopManager.Instance!.StartService());
        Look(4);
        game.World.Run(() =>
        {
            HttpUtils.SetToken(mine.Item1);
            HttpUtils.SetRefreshToken(mine.Item2);
            ShopManager.Instance!.StartService();
        });
        Person.WaitFor($"{product} after a change of accounts", () => books.Deeds(deed) > before, 30);
        if (Person.Sees(static () => IsOpen(ShopPopupPanel.Key))) Person.Tap("Close"); // else signing in leads away from it
        Look(2);
        game.World.Run(static () => InventoryManager.Instance!.UpdateInventory());
        Settle($"{product}, accounts changed", deed, before, Way.Plainly);
    }

    void OpenPayment(string product)
    {
        Person.Tap(() => Tile(product));
        Insist(() => Person.CanTap("Buy"), () => Person.Tap(() => Tile(product)), "Buy");
        Look(1);
        Person.Tap("Buy");
        Insist(() => Person.CanTap("Pay"), () => Person.TapIfThere("Buy"), "Pay");
        Look(1);
    }

    void Buy(string product, string[] taps, Way way) => Do(product, $"bought/{product}/", taps, way);

    void Take(string deal, string[] taps, Way way) => Do(deal, "offer/", taps, way);

    void Do(string tile, string deed, string[] taps, Way way)
    {
        var before = books.Deeds(deed);
        if (taps.Length == 0) Finish(() => Person.Tap(() => Tile(tile)), way);
        else
        {
            Person.Tap(() => Tile(tile));
            Insist(() => Person.CanTap(taps[0]), () => Person.Tap(() => Tile(tile)), taps[0]);
        }
        Look(1);
        for (var i = 0; i < taps.Length; i++)
        {
            var button = taps[i];
            if (i == taps.Length - 1) Finish(() => Person.Tap(button), way);
            else Person.Tap(button);
            Look(1);
        }
        Insist(() => books.Deeds(deed) > before, () =>
        {
            // There was no connection, or the finger missed: the same wish once more.
            if (taps.Length == 0) Person.Tap(() => Tile(tile));
            else if (Person.CanTap(taps[^1])) Person.Tap(taps[^1]);
        }, $"the purchase of {tile}");
        Look(2);
        Reveal();
        Settle(tile, deed, before, way);
    }

    /// <summary>If a chest has come, it is opened to the end.</summary>
    void Reveal()
    {
        if (!Person.Sees(IsRevealing)) return;
        Look(1.5);
        Person.WaitFor("the end of the chest", static () => !IsRevealing(), 40, () => // a purse closes by itself
        {
            if (Person.TapIfThere("CollectAll") || Person.TapIfThere("Collect") || Person.TapIfThere("Content")) Look(1.5);
        });
        Look(1);
    }

    static bool IsRevealing() => IsOpen(ChestOpeningPopup.Key);
    static bool IsOpen(string popup) => PopupSystem.PopupManager.Instance!.GetPanelInstance(popup) is { IsOpen: true };

    /// <summary>It must have happened once, and be seen so.</summary>
    void Settle(string what, string deed, int before, Way way)
    {
        var count = books.Deeds(deed) - before;
        if (count != 1) throw new InvalidOperationException($"{what} was wanted once ({way}), and the ledger tells of it {count} times.");
        Console.WriteLine($"{what,-40} {way,-12} once; {books.Compare($"{what} ({way})")} left");
    }

    /// <summary>Whoever sees nothing happen for a while taps again.</summary>
    void Insist(Func<bool> isSo, Action again, string what)
    {
        var patience = game.World.Time.RealNow + Patience;
        Person.WaitFor(what, isSo, 90, () =>
        {
            if (game.World.Time.RealNow < patience) return;
            again();
            patience = game.World.Time.RealNow + Patience;
        });
    }

    void Finish(Action tap, Way way)
    {
        tap();
        if (way == Way.TwiceAtOnce) Person.TapAgain();
        if (way == Way.Killed) game.World.Run(static () => LocalBackend.Current.Started?.Kill(entireProcessTree: false));
    }

    Box Tile(string name)
    {
        var buttons = ShopPanel.Instance.Self.GetAll<Button>();
        return buttons.Find(button => button.Self.Name == name)?.Box ?? throw new InvalidOperationException(
            $"The shop shows no {name}, only {string.Join(", ", buttons.Select(static button => button.Self.Name))}.");
    }

    void Look(double seconds)
    {
        Person.Wait(seconds / 2);
        game.Shoot();
        Person.Wait(seconds / 2);
        game.Shoot();
    }
}
