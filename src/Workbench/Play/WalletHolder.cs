using Game.Wallet;

namespace Workbench.Play;

/// <summary>The wallet program in a process of its own, and its owner, who reads each question and approves.</summary>
static class WalletHolder
{
    public static void Run(Arguments arguments)
    {
        using var world = new World(new()
        {
            Arguments = ["--wallet", arguments.Word(0)!, "--backend", arguments["backend"]!], ProfileFolder = arguments["profile"],
        })
        { IsRealTime = true };
        world.Logger.Written += static line =>
        {
            if (line.Level >= LogLevel.Warning) Console.WriteLine($"Wallet {line.Level}: {line.Text} {line.Error}");
        };
        GameProgram.StartWallet(world);
        var owner = new Person(world);
        owner.WaitForScene(WalletScenes.Program);
        while (true)
        {
            owner.Wait(0.3);
            if (!owner.Sees(static () => Question is not null)) continue;
            owner.Wait(0.5); // one reads first
            Console.WriteLine($"The wallet asks: {world.Run(static () => Question)}");
            owner.Tap("Approve");
        }
    }

    static string? Question => World.Current.Scenes.FindFirst<WalletApp>()?.Question;
}
