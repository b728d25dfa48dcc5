using System.Diagnostics;
using GameCore;
using GameCore.Multiplayer;

namespace Workbench.Battle;

/// <summary>
/// One match that nobody can win, for hours of game time: memory and the time of a step have to stay as they are.
/// </summary>
static class SoakBench
{
    public static void Run(double hours)
    {
        using var duel = new Duel(seed: 1);
        duel.World.Run(() => GeneralSettings.Instance.MainRoundTime = (int)(hours * 3600) + 60);
        for (var quarter = 1; quarter <= hours * 4; quarter++)
        {
            var start = Stopwatch.GetTimestamp();
            for (var second = 0; second < 900; second++)
            {
                for (var i = 0; i < 50; i++) duel.World.Step();
                duel.World.Run(Mend);
            }
            var step = Stopwatch.GetElapsedTime(start).TotalMilliseconds / 45000;
            Console.WriteLine($"{quarter / 4.0,5:0.00} h  {GC.GetTotalMemory(forceFullCollection: true) / 1e6,6:0.0} MB  {step:0.000} ms a step  "
                + $"{duel.Plays.Values.Sum()} cards played");
        }
    }

    static void Mend()
    {
        foreach (var objective in ServerUnitManager.Instance.AllObjectives) objective?.AddHP(objective.MaxHp);
    }
}
