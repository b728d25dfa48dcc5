/*
 * Checks that a server and its clients reach the same entities over a poor line, and shows the
 * traffic this takes. Without a role word the process directs: it starts a server and two clients
 * from its own executable and compares the lines they print. Server and client both run their
 * world through Live, which calls back for work during a round and for a report at the end of its
 * rest. Standard output is the channel between the processes, so the form of those lines is a
 * contract.
 */
using System.Diagnostics;
using System.Globalization;
using Engine.Network;

namespace Workbench.Net;

/// <summary>
/// A server and two clients as processes of their own, over lines as bad as one likes. Each round ends with a rest,
/// after which all entity tables have to be equal.
/// </summary>
static class NetBench
{
    public static void Run(Arguments arguments)
    {
        switch (arguments.Word(0))
        {
            case "server": Serve(arguments); break;
            case "client": Watch(arguments); break;
            case "measure": NetMeasurements.Run(); break;
            default: Direct(arguments); break;
        }
    }

    /// <summary>Starts the processes and compares what they tell.</summary>
    static void Direct(Arguments arguments)
    {
        string[] line = ["--loss", "--delay", "--jitter"];
        var seconds = arguments.Number("seconds", 20);
        using var server = Start("server", "--units", $"{arguments.Number("units", 60)}", "--seconds", $"{seconds}");
        // The server's first line gives port and public key. Reading it blocks until the server is
        // up, so the clients start with an address that exists.
        var address = server.StandardOutput.ReadLine()!.Split(' ');
        // Turns each option into name and value for the clients, with "0" where none was given:
        // "--loss" looks up "loss".
        var wishes = line.SelectMany(name => new[] { name, arguments[name[2..]] ?? "0" });
        string[] words = ["client", "--port", address[0], "--key", address[1], "--seconds", $"{seconds}", .. wishes];
        var clients = Enumerable.Range(0, 2).Select(_ => Start(words)).ToList();
        var (equal, rounds) = (0, 0);
        // Ends when the server closes its output. The server sets the pace: for each of its
        // rounds, every client is asked for its line.
        while (server.StandardOutput.ReadLine() is { } told)
        {
            var heard = clients.ConvertAll(client => LineOf(client, RoundOf(told)));
            var digest = told.Split(' ')[1];
            // The second word is the digest. "gone" has no second word, so a client that has ended
            // counts as different.
            var isEqual = heard.TrueForAll(text => text.Split(' ').ElementAtOrDefault(1) == digest);
            rounds++;
            if (isEqual) equal++;
            Console.WriteLine($"round {RoundOf(told)}: tables {(isEqual ? "equal" : "DIFFER")}");
            Console.WriteLine($"  server    {told}");
            foreach (var text in heard) Console.WriteLine($"  client    {text}");
        }
        clients.ForEach(client => client.Dispose());
        Console.WriteLine($"{equal} of {rounds} rounds ended with equal tables.");
    }

    static int RoundOf(string line) => int.Parse(line.Split(' ')[0], CultureInfo.InvariantCulture);

    /// <summary>What a client tells of a round; it may have missed some before.</summary>
    static string LineOf(Process client, int round)
    {
        // Lines of earlier rounds are dropped. If the client skipped the wanted round, its next
        // later line is returned and used up.
        while (client.StandardOutput.ReadLine() is { } line)
            if (RoundOf(line) >= round) return line;
        return "gone";
    }

    static Process Start(params string[] words)
    {
        // The leading "net" brings the child back to this class. Only standard output is
        // redirected, so the log that Field writes to the error stream stays out of the lines read
        // here.
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["net", .. words]) { RedirectStandardOutput = true };
        return Process.Start(start)!;
    }

    static void Serve(Arguments arguments)
    {
        var units = (int)arguments.Number("units", 60);
        var field = Field.Serve();
        // Has to be the first line printed, since the director reads it as the address.
        Console.WriteLine($"{field.Net.Port} {Convert.ToHexString(field.Net.Key.Public)}");
        field.Fill(units);
        var last = field.Net.Traffic;
        Live(field, arguments.Number("seconds", 20), null, isRested =>
        {
            if (!isRested)
            {
                field.Fight(units);
                return;
            }
            var now = field.Net.Traffic;
            // A round lasts 2 seconds, so bytes / 2000 gives kB/s: 30,000 bytes in a round are
            // 15.0 kB/s.
            Tell(field, $"sent {(now.Sent - last.Sent) / 2000.0:0.0} kB/s "
                + $"in {(now.PacketsSent - last.PacketsSent) / 2} packets a second");
            last = now;
        });
    }

    static void Watch(Arguments arguments)
    {
        // The process id differs between the two clients, so they do not hand the link the same
        // number. The client connects to the link's end point, not to the server's port.
        using var link = new RoughLink((int)arguments.Number("port", 0), (ulong)Environment.ProcessId)
        {
            Loss = arguments.Number("loss", 0),
            Delay = arguments.Number("delay", 0),
            Jitter = arguments.Number("jitter", 0),
        };
        var field = Field.Watch(link.EndPoint, Convert.FromHexString(arguments["key"]!));
        var last = (field.Net.Traffic.Received, field.Created, field.Ended, field.Events);
        Live(field, arguments.Number("seconds", 20), link, isRested =>
        {
            if (!isRested) return;
            var now = (field.Net.Traffic.Received, field.Created, field.Ended, field.Events);
            Tell(field, $"got {(now.Received - last.Received) / 2000.0:0.0} kB/s: "
                + $"{now.Created - last.Created} creations, {now.Ended - last.Ended} ends, "
                + $"{now.Events - last.Events} events; ping {field.Net.ServerConnection?.Ping * 1000:0} ms");
            last = now;
        });
    }

    /// <summary>
    /// Round first and digest second: RoundOf and the comparison in Direct depend on these places.
    /// </summary>
    static void Tell(Field field, string traffic) => Console.WriteLine(
        $"{Field.RoundAt(field.Net.ServerTime)} {field.Digest()} {field.Net.Entities.Count} entities, {traffic}");

    /// <summary>Runs a world in real time. Calls back five times a second, and once at the end of each rest.</summary>
    static void Live(Field field, double seconds, RoughLink? link, Action<bool> work)
    {
        var (clock, told) = (Stopwatch.StartNew(), 0);
        for (var step = 1; clock.Elapsed.TotalSeconds < seconds; step++)
        {
            field.World.Step();
            var time = field.Net.ServerTime;
            // True in the last 0.06 s of a rest: at 3.95 the world rests, at 4.01 it does not.
            // That spans about three steps, and the round kept in told lets only one of them
            // report. Since told starts at 0, round 0 is never reported.
            var isAtEnd = Field.IsResting(time) && !Field.IsResting(time + 0.06f);
            if (isAtEnd && Field.RoundAt(time) > told)
            {
                told = Field.RoundAt(time);
                work(true);
            }
            else if (step % 10 == 0 && !Field.IsResting(time)) work(false);
            // Holds the world to 50 steps a second; step 50 waits until 1.00 s. A late step does
            // not wait, so the loop catches up. The link is run only here, between steps.
            while (clock.Elapsed.TotalSeconds < step * 0.02)
            {
                link?.Run();
                Thread.Sleep(1);
            }
        }
    }
}
