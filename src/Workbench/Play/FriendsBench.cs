using System.Diagnostics;
using Engine.Desktop;
using GameCore.ProfileSystem;
using GameCore.UI;
using PopupSystem;
using Quorvid;
using VelnorHttpService;
using Workbench.Economy;

namespace Workbench.Play;

/// <summary>
/// Two people on one machine become friends by a link, which is opened as a desktop does it; one challenges the other, they
/// fight and come back. The film strip shows both views, one below the other.
/// </summary>
static class FriendsBench
{
    const string Ready = "Ready", Invitation = "Invitation ", Friends = "Friends", Back = "Back";
    const string Asking = "asking", Asked = "asked";

    public static void Run(Arguments arguments)
    {
        if (arguments["backend"] is { } backend) Play(arguments, backend);
        else Host(arguments).GetAwaiter().GetResult();
    }

    // ---- Between the two ----

    static async Task Host(Arguments arguments)
    {
        var file = arguments.Word(0, "FILE.png");
        var home = Directory.CreateTempSubdirectory("brightfall-friends-").FullName;
        await using var backend = await BackendHost.Start(
            "--MatchServer", LocalBackend.ProgramFile("Brightfall"), "--StartTrophies", "400", "--ReadyServers", "1");
        using (var asking = new Guest(Asking, home, backend.AddressFile, arguments))
        using (var asked = new Guest(Asked, home, backend.AddressFile, arguments))
        {
            await Task.WhenAll(asking.Hear(Ready), asked.Hear(Ready));
            asking.Go();
            await OpenLink(await asking.Hear(Invitation), home);
            await asked.Hear(Friends);
            asking.Go();
            await Task.WhenAll(asking.Hear(Back), asked.Hear(Back));
            await Task.WhenAll(asking.End(), asked.End());
            FilmStrip.Below([[asking.View], [asked.View]], (int)arguments.Number("width", 360), (int)arguments.Number("columns", 12)).Save(file);
            Console.WriteLine($"both views in {file}");
        }
        Directory.Delete(home, recursive: true);
    }

    /// <summary>The desktop starts the game once more. That finds the one which runs, and ends.</summary>
    static async Task OpenLink(string link, string home)
    {
        var start = new ProcessStartInfo(LocalBackend.ProgramFile("Brightfall"), ["--profile", Asked, link]);
        start.Environment["XDG_DATA_HOME"] = home;
        using var second = Process.Start(start)!;
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(20));
        try
        {
            await second.WaitForExitAsync(patience.Token);
        }
        catch (OperationCanceledException)
        {
            second.Kill();
            throw new InvalidOperationException("The link has opened a second game.");
        }
        if (second.ExitCode != 0) throw new InvalidOperationException("The link could not be opened.");
    }

    /// <summary>A player's process as the host sees it.</summary>
    sealed class Guest : IDisposable
    {
        readonly Process process;

        public Guest(string name, string home, string backend, Arguments arguments)
        {
            View = Path.Combine(home, $"{name}.png");
            string[] asked = [.. ((string[])["for", "every", "width", "log", "language"]).SelectMany(option =>
                arguments[option] is { } value ? (string[])[$"--{option}", value] : [])];
            process = Process.Start(new ProcessStartInfo(LocalBackend.ProgramFile("Workbench"),
                ["friends", View, "--backend", backend, "--home", home, "--profile", Path.Combine(ProfilesIn(home), name), "--columns", "1000", .. asked])
            {
                RedirectStandardInput = true, RedirectStandardOutput = true,
            })!;
        }

        public string View { get; }

        public void Go() => process.StandardInput.WriteLine();

        /// <summary>Waits until the player says something, and returns the rest of it.</summary>
        public async Task<string> Hear(string word)
        {
            while (await process.StandardOutput.ReadLineAsync() is { } line)
            {
                if (line.StartsWith(word, StringComparison.Ordinal)) return line[word.Length..];
                Console.WriteLine($"{process.Id}: {line}");
            }
            throw new InvalidOperationException($"A player never came to \"{word.Trim()}\".");
        }

        public Task End() => process.WaitForExitAsync();

        public void Dispose()
        {
            if (!process.HasExited) process.Kill();
            process.Dispose();
        }
    }

    static string ProfilesIn(string home) => Path.Combine(home, "Brightfall", "profiles");

    // ---- One of the two ----

    static void Play(Arguments arguments, string backend)
    {
        var name = Path.GetFileName(arguments["profile"]!);
        using var profile = Profile.Claim(ProfilesIn(arguments["home"]!), name);
        using var game = new PlayedGame(arguments, "--backend", backend);
        var thread = game.World.Run(static () => SynchronizationContext.Current!);
        using var links = new PassedLinks(profile!.Folder, link => thread.Post(_ => Links.Current.Arrive(link), null));
        game.World.Run(static () => (Clipboard.Current.Read, Clipboard.Current.Write) = (null, null)); // not that of this desktop
        GameProgram.Start(game.World);
        game.Person.WaitForMenu();
        game.Person.WaitFor("others", static () => QV.Status == ConnectionStatus.Connect, 20);
        Look(game, 3); // the buttons fly in
        Console.WriteLine(Ready);
        var trophies = game.World.Run(static () => ProfileManager.Instance.MyProfileInfo!.CurrentTrophies);
        try
        {
            if (name == Asking) Challenge(game);
            else Accept(game);
            game.PlayMatch(static () => { }, withDrags: false);
            game.Person.WaitForMenu();
            Look(game, 3);
        }
        finally
        {
            game.Save();
        }
        var after = game.World.Run(static () => ProfileManager.Instance.MyProfileInfo!.CurrentTrophies);
        if (after != trophies) throw new InvalidOperationException($"A battle with a friend has changed {trophies} trophies to {after}.");
        Console.WriteLine(Back);
    }

    static void Challenge(PlayedGame game)
    {
        Console.ReadLine();
        var person = game.Person;
        person.Tap("Friends");
        Look(game, 1.6);
        person.Tap("Invite");
        person.WaitFor("the link", static () => SocialPopupPanel.Clipboard.Length > 0, 10);
        Look(game, 0.6);
        Console.WriteLine(Invitation + game.World.Run(static () => SocialPopupPanel.Clipboard));
        Console.ReadLine();
        person.Tap("Close");
        person.Wait(0.5);
        person.Tap("Friends");
        Look(game, 1.6);
        person.Tap("Challenge");
        Look(game, 1);
    }

    static void Accept(PlayedGame game)
    {
        var person = game.Person;
        WaitForPopup(AddFriendConfirmPopup.Key);
        person.Tap("AddFriend");
        Look(game, 1);
        Console.WriteLine(Friends);
        WaitForPopup(FriendlyBattleRequestPopup.Key);
        person.Tap("Accept");

        void WaitForPopup(string popup)
        {
            person.WaitFor(popup, () => PopupManager.Instance?.IsPopupActive(popup) == true, 60);
            Look(game, 1);
        }
    }

    static void Look(PlayedGame game, double seconds)
    {
        game.Person.Wait(seconds);
        game.Shoot();
    }
}
