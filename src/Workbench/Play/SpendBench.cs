using Backend.Storage;
using Engine.Interface;
using GameCore.Panels;
using GameCore.ProfileSystem;
using Microsoft.EntityFrameworkCore;
using VelnorHttpService;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace Workbench.Play;

/// <summary>
/// A scripted player buys one of each kind on the real screens: with one tap, with two at once, and with a backend that
/// dies under his finger. Each time the ledger must tell of one purchase, and the screen of the same coins and gems.
/// </summary>
sealed class SpendBench(PlayedGame game)
{
    const double Patience = 5;

    enum Way { Killed, TwiceAtOnce, Plainly }

    /// <summary>What is tapped on the way from a tile to the thing.</summary>
    static readonly string[] withGems = ["Buy"], withMoney = ["Buy", "Pay"], forPass = ["Unlock", "Pay"];

    Person Person => game.Person;

    public static void Run(Arguments arguments)
    {
        using var game = new PlayedGame(arguments);
        game.World.Run(() => PlayBench.TakeOwnBackend(isNew: false));
        GameProgram.Start(game.World);
        try
        {
            new SpendBench(game).Spend();
        }
        finally
        {
            game.Save();
        }
    }

    void Spend()
    {
        Person.WaitForMenu();
        Person.Wait(3);
        Person.Tap("Menu.Shop");
        Look(1.5);
        Buy("battlepass_sessional", forPass, Way.Killed);
        Person.Tap("Close");
        Person.Wait(1);
        Take("Deal0", [], Way.TwiceAtOnce);
        Take("Deal1", withGems, Way.Killed);
        foreach (var way in Enum.GetValues<Way>())
        {
            Buy("720_gem", withMoney, way);
            Buy("1000_coin", withGems, way);
            Buy("lightning_chest", withGems, way, isRevealed: true);
            Buy("vln_weekly_offer_support_pack_product", withMoney, way, isRevealed: true);
        }
        CompareCards();
        Console.WriteLine("Ledger and screens agree.");
    }

    void Buy(string product, string[] taps, Way way, bool isRevealed = false) => Do(product, $"bought/{product}/", taps, way, isRevealed);

    void Take(string deal, string[] taps, Way way) => Do(deal, "offer/", taps, way, isRevealed: false);

    void Do(string tile, string deed, string[] taps, Way way, bool isRevealed)
    {
        var before = Deeds(deed);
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
        Insist(() => Deeds(deed) > before, () =>
        {
            if (taps.Length > 0 && Person.CanTap(taps[^1])) Person.Tap(taps[^1]); // there was no connection: the same wish once more
        }, $"the purchase of {tile}");
        if (isRevealed)
        {
            Person.WaitFor("the chest", static () => PopupSystem.PopupManager.Instance!.GetPanelInstance("ChestOpeningPopup") is { IsOpen: true }, 40);
            Look(1.5);
            Person.Tap("Content");
            Look(1.5);
            Person.Tap("CollectAll");
            Look(1.5);
            Person.Tap("Collect");
        }
        Look(2);
        var bought = Deeds(deed) - before;
        if (bought != 1) throw new InvalidOperationException($"{tile} was wanted once ({way}) and bought {bought} times.");
        ComparePurses($"{tile} ({way})");
        Console.WriteLine($"{tile,-40} {way,-12} bought once, {Sum("coin")} coins and {Sum("gem")} gems left");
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

    Box Tile(string name) => ShopPanel.Instance.Self.GetAll<Button>().Find(button => button.Self.Name == name)?.Box
        ?? throw new InvalidOperationException($"The shop shows no {name}, only {string.Join(", ", ShopPanel.Instance.Self.GetAll<Button>().Select(static button => button.Self.Name))}.");

    // ---- The books ----

    T Read<T>(Func<IQueryable<LedgerLine>, T> question)
    {
        var me = game.World.Run(static () => ProfileManager.Instance.UserGameStateDto!.UserId);
        var folder = game.World.Run(static () => LocalBackend.Current.Folder!);
        using var db = new BackendDb(new DbContextOptionsBuilder<BackendDb>().UseSqlite($"Data Source={Path.Combine(folder, "backend.db")};Mode=ReadOnly;Pooling=False").Options);
        return question(db.Ledger.Where(line => line.PlayerId == me));
    }

    int Deeds(string folder) => Read(lines => lines.Where(line => line.Deed.StartsWith(folder)).Select(line => line.Deed).Distinct().Count());
    long Sum(string item) => Read(lines => lines.Where(line => line.Item == item).Sum(line => line.Change));

    void ComparePurses(string moment)
    {
        foreach (var (item, type) in (ValueTuple<string, ItemType>[])[("coin", ItemType.Coin), ("gem", ItemType.Gem)])
        {
            var told = Sum(item);
            Person.WaitFor($"{told} of {item} on the screen after {moment}", () => InventoryManager.Instance!.GetItemCount(type) == told, 20);
        }
    }

    /// <summary>The ledger counts the first copy, too.</summary>
    void CompareCards()
    {
        foreach (var card in game.World.Run(static () => AllCardsList.Instance!.AllCards.ToList()))
        {
            var (told, seen) = (Sum(card.backendID), game.World.Run(() => InventoryManager.Instance!.GetCardCount(card.Name) + 1L));
            if (told != seen) throw new InvalidOperationException($"The ledger tells of {told} copies of {card.Name}, the screen of {seen}.");
        }
    }

    void Look(double seconds)
    {
        Person.Wait(seconds / 2);
        game.Shoot();
        Person.Wait(seconds / 2);
        game.Shoot();
    }
}
