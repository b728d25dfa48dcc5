using System.Diagnostics;
using GameCore.Multiplayer;
using GameCore.UI;
using VelnorHttpService;

namespace Workbench.Play;

/// <summary>
/// The backend is closed to players while the game starts, while one is in the menu, and while he fights: he is told so, plays his
/// battle to its end, and comes back by himself each time.
/// </summary>
static class ClosedBench
{
    public static void Run(Arguments arguments)
    {
        var start = Stopwatch.StartNew();
        using var game = new PlayedGame(arguments);
        game.World.Run(static () => PlayBench.TakeOwnBackend(isNew: false));
        var sign = Path.Combine(game.World.Run(static () => LocalBackend.Current.Folder!), "maintenance");

        File.Create(sign).Dispose();
        GameProgram.Start(game.World);
        See(ServerMaintenanceUI.Scene, "the game starts, and the backend is closed");
        game.Person.Tap("Retry");
        game.Person.WaitFor("another try", () => game.World.Scenes.Active.Name == SplashScreen.Name, 5);
        See(ServerMaintenanceUI.Scene, "another try");
        Open();

        File.Create(sign).Dispose();
        See(ServerMaintenanceUI.Scene, "it has closed while the player was in the menu");
        Open();

        var isOver = game.PlayMatch(() =>
        {
            game.Person.Tap("Battle");
            game.Person.WaitForScene(BattleScene.Name);
            File.Create(sign).Dispose();
        });
        if (!isOver) throw new InvalidOperationException("The battle did not come to its end.");
        See(ServerMaintenanceUI.Scene, "it has closed while he fought, and the battle is over");
        Open();
        game.Save();

        void Open()
        {
            File.Delete(sign);
            See(MainScene.Name, "it is open again");
        }

        void See(string scene, string what)
        {
            game.Person.WaitFor(what, () => game.World.Scenes.Active.Name == scene, 60);
            Console.WriteLine($"{start.Elapsed.TotalSeconds,5:0.0} s: {what}");
            game.LookAround(4);
        }
    }
}
