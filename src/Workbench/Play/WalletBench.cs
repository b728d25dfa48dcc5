/*
 * Plays the whole life of a wallet on the real screens, against a backend, a wallet process and a
 * browser page that the bench controls itself. Host starts the backend and the game, then runs
 * Embedded, Program, Social and Killed in turn. These share the steps at the end of the class:
 * Enter leads to the choice of wallets, SeeCollectibles waits for the connection and fills the
 * account, Send transfers coins and checks them on the chain, and SignOut leads back. Send and
 * SignOut need the wallet's popup open, and Send leaves it open again. The field game changes with
 * each restart, so it must be read afresh.
 */
using System.Diagnostics;
using System.Globalization;
using System.Net.Http.Json;
using Engine.Interface;
using Game.Wallet;
using VelnorHttpService;
using Workbench.Economy;
using BigInteger = System.Numerics.BigInteger;

namespace Workbench.Play;

/// <summary>
/// What wallets are for, once with each kind: connecting, seeing what one has, sending coins to a friend, and signing out.
/// The wallet program is a process of its own, and the browser's page is filled in over the net. On the way an answer of
/// the chain gets lost, the wallet's window is closed, the clock is set back, and game and backend start anew.
/// </summary>
sealed class WalletBench(Arguments arguments, BackendHost backend) : IDisposable
{
    const string Friend = "0x91cf0421b3d5e7f9a1c2e4d6f8a0b2c4d67ab2e8", Coins = "0.25";
    /// <summary>
    /// In the smallest unit, of which a coin has 10 to the power of 18. The sum sent must match
    /// Coins: 0.25 coins are 250000000000000000.
    /// </summary>
    static readonly BigInteger wealth = 2 * BigInteger.Pow(10, 18), sent = BigInteger.Parse("250000000000000000", CultureInfo.InvariantCulture);

    /// <summary>
    /// Holds a folder for the game and one for the wallet. Both outlive a restart, so that a new
    /// process finds what the last one has kept.
    /// </summary>
    readonly string profile = Directory.CreateTempSubdirectory("brightfall-wallet-").FullName;
    /// <summary>
    /// Empty until Start has run, which Host therefore calls before anything else.
    /// </summary>
    PlayedGame game = null!;
    Process? wallet;

    public static void Run(Arguments arguments) => Host(arguments).GetAwaiter().GetResult();

    static async Task Host(Arguments arguments)
    {
        await using var backend = await BackendHost.Start("--StartTrophies", "0");
        // Disposed before the backend, as it was created after it: wallet and game end while their
        // backend is still there.
        using var bench = new WalletBench(arguments, backend);
        bench.Start();
        try
        {
            bench.Embedded();
            bench.Program();
            bench.Social();
            // Stands last because it ends without signing out, while the others leave a signed-out
            // game to the next.
            bench.Killed();
        }
        finally
        {
            // Saves the game that is current by then; Start has handed it the pictures of those
            // before.
            bench.game.Save();
        }
    }

    Person Person => game.Person;

    void Start(PlayedGame? before = null)
    {
        var own = arguments.With("profile", Path.Combine(profile, "game"));
        string[] switches = ["--backend", backend.AddressFile];
        game = before is null ? new(own, switches) : new(own, switches) { Strip = before.Strip };
        // Set before the game starts, so that no link gets past the bench.
        game.World.Run(() => Links.Current.Opener = Open);
        GameProgram.Start(game.World);
        Person.WaitForMenu();
        Look(2);
    }

    // ---- The world outside the game ----

    bool Open(Uri link)
    {
        if (link.Scheme == "wc")
        {
            // A link with an @ gets a new wallet process even if one is running. One without it is
            // left to the running wallet, and starts one only if there is none. Signing in by the
            // browser isn't awaited, since the game has to go on meanwhile.
            var isThere = wallet is { HasExited: false } && !link.OriginalString.Contains('@');
            if (!isThere) StartWallet(link.OriginalString);
        }
        else if (link.AbsolutePath.Contains("/social/", StringComparison.Ordinal)) _ = Browser.SignIn(game.World, link, "mara");
        return true;
    }

    /// <summary>
    /// The wallet is this same program, started with another command. Its profile folder stays the
    /// same each time, and so one started later can go on where the last one stopped.
    /// </summary>
    void StartWallet(string link)
    {
        StopWallet();
        wallet = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
            ["wallet-holder", link, "--backend", backend.AddressFile, "--profile", Path.Combine(profile, "wallet")]));
    }

    void StopWallet()
    {
        if (wallet is not { HasExited: false }) return;
        wallet.Kill();
        // Waits for the real end, so that two wallets never work in the same folder.
        wallet.WaitForExit();
    }

    /// <summary>Makers give the wallet something to begin with.</summary>
    void Fill(string address)
    {
        using var browser = Browser.Open(game.World);
        var (gateway, key) = game.World.Run(static () => (WalletSessionInfo.Gateway, LocalBackend.Current.Address!.OwnerKey));
        // Gives the account 2 coins and four figures on each of the three networks. An answer that
        // isn't a success ends the run.
        foreach (var network in (string[])["ethereum", "goerli", "polygon"])
            browser.PostAsJsonAsync($"{gateway}/faucet/{network}?key={key}", new { Address = address, Wei = $"{wealth}", Figures = new[] { 1, 2, 2, 5 } })
                .Result.EnsureSuccessStatusCode();
    }

    BigInteger BalanceOf(string address)
    {
        Task<BigInteger> asked = null!;
        // The question is asked inside the world, and the world is stepped until the answer has
        // come. Only then is the result read, so that reading doesn't block the game; a failed
        // request throws there.
        game.World.Run(() => asked = ChainClient.Current.Balance(WalletSessionInfo.EndpointOf(WalletSessionInfo.Networks.goerli), address));
        Person.WaitFor("the friend's balance", () => asked.IsCompleted, 20);
        return asked.Result;
    }

    // ---- Each wallet ----

    static WalletSessionInfo Store => WalletSessionInfo.Instance;

    void Embedded()
    {
        Enter();
        Person.Tap("Lumora");
        Person.WaitForScene(WalletScenes.Embedded);
        Look(1);
        Person.Tap("Lumora.Yes");
        SeeCollectibles("Lumora");
        if (Person.Sees(() => Person.CanTap("Send"))) throw new InvalidOperationException("The embedded wallet offers to send.");
        SignOut();
    }

    void Program()
    {
        Enter();
        Person.Tap("MetaMask");
        Person.WaitForScene(WalletScenes.Connect);
        Look(1.5);
        Person.Tap("Connect");
        Person.WaitFor("the wallet", () => Person.CanTap("Sign"), 30);
        Look(1);
        Person.Tap("Sign");
        SeeCollectibles("WalletConnect");
        Send();
        // With the process gone, the next wc link makes Open start the wallet again, and the
        // transfer after it has to succeed all the same.
        StopWallet();
        Tell("The wallet's window is closed");
        Send();
        SetClockBack();
        Send();
        SignOut();
        StopWallet();
    }

    void Social()
    {
        ConnectAccount();
        // Send compares the friend's balance exactly, so a transfer that is repeated because its
        // answer was lost, and arrives twice, fails here.
        using (var line = new LossyLine(game.World, WalletSessionInfo.Networks.goerli))
        {
            Send();
            // Without a lost answer the transfer would have proved nothing.
            if (line.Lost == 0) throw new InvalidOperationException("No answer was lost.");
            Tell($"{line.Lost} answers of the chain were lost");
        }
        SignOut();
    }

    void ConnectAccount()
    {
        Enter();
        Person.Tap("Selvin");
        Person.WaitForScene(WalletScenes.Social);
        Look(1);
        Person.Tap("Google");
        SeeCollectibles("Selvin");
    }

    /// <summary>The game ends between the player's first yes and the second. What he had prepared is forgotten.</summary>
    void Killed()
    {
        ConnectAccount();
        var before = BalanceOf(Friend);
        Prepare();
        Person.WaitForScene(WalletScenes.Social);
        Look(0.5);
        StartAnew();
        // Goes straight to the scene where the transfer was cut off. If anything of it had been
        // kept, it would go out within the next seconds and show in the balance.
        game.World.Run(static () => GameCore.AdressableManagement.AddressableManager.LoadAddressableScene(WalletScenes.Social));
        Person.WaitForScene(WalletScenes.Social);
        Look(4);
        if (BalanceOf(Friend) != before) throw new InvalidOperationException("Coins were sent that nobody had asked to send.");
        Tell("The game was killed in the middle of a transfer: nothing was sent");
    }

    void StartAnew()
    {
        var last = game;
        // The old game ends before the new one starts, because both use the same profile folder.
        last.Dispose();
        Start(last);
    }

    /// <summary>The backend plays its chains again when it starts; what was sent in between must still fit.</summary>
    void SetClockBack()
    {
        // Two minutes back, and then a transfer at once, so that the chain gets an entry that is
        // earlier by the clock than those before it.
        backend.Clock.JumpTo(backend.Clock.GetUtcNow().UtcDateTime - TimeSpan.FromMinutes(2));
        Tell("The clock is set back");
        Send();
        // The wallet is stopped, too, so that none of the three keeps its memory over the restart.
        StopWallet();
        backend.Restart().GetAwaiter().GetResult();
        StartAnew();
        Tell("Game, wallet and backend have started anew");
        // A new game starts in the menu, and the next Send needs the wallet's popup.
        OpenFromSettings();
        Look(1.5);
    }

    // ---- The steps that all have ----

    void Enter()
    {
        OpenFromSettings();
        Person.WaitForScene(WalletScenes.Choice);
        Look(3);
    }

    /// <summary>The wallet's button stands in the settings.</summary>
    void OpenFromSettings()
    {
        Person.Tap("Settings");
        Look(1);
        Person.Tap("Settings.Wallet");
    }

    void SeeCollectibles(string kind)
    {
        Person.WaitForMenu();
        // Nobody taps for it: after a connection the popup has to come by itself.
        Person.WaitFor("the wallet's popup", static () => Popup is not null, 20);
        var address = game.World.Run(static () => Store.Accounts[0]);
        Fill(address);
        Look(2.5); // mined by then
        Person.Tap("Options");
        Person.Tap("goerli");
        Person.WaitFor("the collectibles", static () => NFTsInfo.Instance.NFTs.Count > 0, 20);
        Look(1);
        Tell($"{kind} shows {game.World.Run(static () => NFTsInfo.Instance.NFTs.Count)} collectibles and {game.World.Run(static () => Store.Ballance)} coins");
    }

    /// <summary>
    /// Null also when the popup exists but is closed.
    /// </summary>
    static WalletInfoPopup? Popup => World.Current.Scenes.FindFirst<WalletInfoPopup>() is { IsOpen: true } popup ? popup : null;

    void Prepare()
    {
        Person.Tap("Send");
        Look(1.5);
        Person.Tap(static () => Popup!.Self.GetBelow<InputField>()!.Box);
        Person.Type(Coins);
        // The amount is typed, but the address goes through the clipboard, so that pasting is
        // tried as well.
        game.World.Run(static () => Clipboard.Current.Text = Friend);
        Person.Tap("Paste");
        Look(0.5);
        Person.Tap("SendNow");
    }

    void Send()
    {
        var before = BalanceOf(Friend);
        Prepare();
        // Says yes as often as it is asked, so that one Send fits wallets that ask differently.
        // Only "Continue" ends the wait.
        Person.WaitFor("the end of the transfer", () => Person.CanTap("Continue"), 60, () =>
        {
            if (Person.CanTap("Yes")) Person.Tap("Yes");
        });
        Look(1);
        // Must be exact: the friend only receives, so no fee can blur the difference.
        if (BalanceOf(Friend) - before != sent) throw new InvalidOperationException("The friend has not got the coins.");
        Person.Tap("Continue");
        Person.WaitForMenu();
        Look(2);
        // The popup may or may not be back after a transfer; it is opened only if it is missing.
        if (!Person.Sees(static () => Popup is not null)) OpenFromSettings();
        Look(1.5);
        // The history is opened up to ten times, since a transfer may take a while to stand there
        // as a success. After a vain look the page is left, so that it is built anew; when the
        // entry is found it stays open, and the tap after the loop leaves it.
        for (var looks = 0; !Person.Sees(StandsInTheHistory); looks++)
        {
            if (looks == 10) throw new InvalidOperationException("The transfer doesn't stand in the history as a success.");
            Person.Tap("History");
            Look(2);
            if (!Person.Sees(StandsInTheHistory)) Person.Tap("BackToWallet");
        }
        Tell($"{Coins} coins have reached the friend, and stand in the history");
        Person.Tap("BackToWallet");
    }

    /// <summary>
    /// Looks at the first entry that is found, and at nothing but its status.
    /// </summary>
    static bool StandsInTheHistory() =>
        World.Current.Scenes.FindFirst<TransactionHistoryPageItem>() is { CurrentTransactionStatus: TransactionHistoryPageItem.TransactionStatus.Success };

    void SignOut()
    {
        Person.Tap("Options");
        Look(0.5);
        Person.Tap("SignOut");
        // Both must hold: the session is gone, and the player is back at the choice of wallets.
        Person.WaitFor("the sign-out", static () => !Store.Connected && World.Current.Scenes.Active.Name == WalletScenes.Choice, 60);
        Look(2.5);
        Person.Tap("Back");
        Person.WaitForMenu();
        Look(1.5);
        Tell("Signed out");
    }

    void Look(double seconds)
    {
        Person.Wait(seconds);
        game.Shoot();
    }

    static void Tell(string what) => Console.WriteLine($"{DateTime.Now:HH:mm:ss} {what}.");

    public void Dispose()
    {
        // The wallet is a process of its own and would otherwise live on after the bench.
        StopWallet();
        game.Dispose();
    }
}
