/*
 * Plays two games in turn on one backend folder, each with a new profile folder, to see that a
 * linked account brings its player back. Play links the first game's player, disposes that game,
 * links the second game's guest to the same account, and waits until the first player's ID appears
 * there. Start sets up the backend and the sign-in before GameProgram.Start, and Browser.SignIn
 * fills in the page in place of a person.
 */
using GameCore.ProfileSystem;
using GameCore.UI;
using VelnorHttpService;

namespace Workbench.Play;

/// <summary>A scripted player links an account, then starts on an empty profile as if on another device, and finds himself again.</summary>
sealed class AccountBench(Arguments arguments)
{
    readonly string backend = Directory.CreateTempSubdirectory("brightfall-account-").FullName;

    /// <summary>
    /// Set before the game has started, so that Run can save and dispose it even when Start or a
    /// later wait fails.
    /// </summary>
    PlayedGame? last;

    public static void Run(Arguments arguments)
    {
        var bench = new AccountBench(arguments);
        try
        {
            bench.Play();
        }
        finally
        {
            bench.last?.Save();
            bench.last?.Dispose();
        }
    }

    void Play()
    {
        var first = Start();
        var me = first.World.Run(static () => ProfileManager.Instance.MyProfileInfo!.UserID);
        Link(first, "Linked");
        Console.WriteLine($"Player {me} has linked an account.");

        first.Dispose();
        var second = Start(first);
        var guest = second.World.Run(static () => ProfileManager.Instance.MyProfileInfo!.UserID);
        // Were the first player's ID already here, the last wait would pass without the account
        // having brought anything back.
        if (guest == me) throw new InvalidOperationException("The empty profile is not empty.");
        Link(second, "Known");
        second.Person.Tap("PlayOn");
        second.Person.WaitFor("the other account", () => second.Person.CanTap("Ok"), 60);
        Look(second, 0.5);
        second.Person.Tap("Ok");
        second.Person.WaitForMenu();
        second.Person.WaitFor("the old player", () => ProfileManager.Instance.MyProfileInfo?.UserID == me, 30);
        Look(second, 2);
        Console.WriteLine($"Guest {guest} goes on as player {me}.");
    }

    PlayedGame Start(PlayedGame? before = null)
    {
        var mine = arguments.With("profile", Directory.CreateTempSubdirectory("brightfall-account-").FullName);
        // The first game is already disposed when the second takes over its Strip, so Dispose must
        // leave that usable.
        var game = last = before is null ? new PlayedGame(mine) : new(mine) { Strip = before.Strip };
        game.World.Run(() =>
        {
            LocalBackend.Current.StartTrophies = 0;
            LocalBackend.Current.Folder = backend;
            Links.Current.Opener = link =>
            {
                // The sign-in runs on beside the game and is not awaited; Link waits for the panel
                // that follows from it.
                _ = Browser.SignIn(game.World, link, "selin@example.com");
                return true;
            };
        });
        GameProgram.Start(game.World);
        game.Person.WaitForMenu();
        game.Person.WaitFor("the player", static () => ProfileManager.Instance.MyProfileInfo is not null, 30);
        Look(game, 4);
        return game;
    }

    /// <summary>The way that players have: by the settings.</summary>
    static void Link(PlayedGame game, string panel)
    {
        game.Person.Tap("Settings");
        Look(game, 1);
        game.Person.Tap("Link");
        game.Person.WaitForScene(SignInMenu.Scene);
        Look(game, 1);
        game.Person.Tap("Google");
        // An account that is already known offers PlayOn as a choice, a newly linked one just Ok.
        game.Person.WaitFor($"the panel {panel}", () => game.Person.CanTap(panel == "Known" ? "PlayOn" : "Ok"), 60);
        Look(game, 0.5);
    }

    static void Look(PlayedGame game, double seconds)
    {
        game.Person.Wait(seconds);
        game.Shoot();
    }
}
