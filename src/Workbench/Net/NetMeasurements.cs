/*
 * Measures networked play and prints the results: traffic per client, time and memory per tick,
 * how soon a client recovers, and how a match bears random and damaged packets. Each measurement
 * serves a field of its own and lets clients watch it, directly over loopback or through a
 * RoughLink that can delay, lose or damage packets. The code steps the worlds itself, server
 * first, and where there is a link it calls the link's Run between the steps.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Engine.Network;

namespace Workbench.Net;

/// <summary>What the network costs, and how soon it recovers, with two clients in this process.</summary>
static class NetMeasurements
{
    public static void Run()
    {
        Traffic(units: 60);
        Ticks(units: 200);
        Recovery();
        Noise(packets: 500_000);
    }

    static (Field Server, Field[] Clients) Match(int units)
    {
        var server = Field.Serve();
        server.Fill(units);
        return (server, [Watch(server), Watch(server)]);
    }

    static Field Watch(Field server, RoughLink? link = null) =>
        Field.Watch(link?.EndPoint ?? new(IPAddress.Loopback, server.Net.Port), server.Net.Key.Public);

    static void Traffic(int units)
    {
        var (server, clients) = Match(units);
        // The first 500 steps stay out of the count, so that joining does not weigh on it.
        Step(500);
        var before = clients[0].Net.Traffic;
        var packets = server.Net.Traffic.PacketsSent;
        var moving = 0;
        for (var i = 0; i < 3000; i++)
        {
            Step(1);
            // Only ticks in which units move count as time: if 2400 of the 3000 do, the bytes are
            // divided by 2400 * 0.02 = 48 seconds.
            if (!Field.IsResting(server.Net.ServerTime)) moving++;
        }
        var seconds = moving * 0.02;
        var bytes = clients[0].Net.Traffic.Received - before.Received;
        // The server's packets go to two clients, hence the half. An IPv4 header has 20 bytes and
        // a UDP header 8, so 6000 packets add 3000 * 28 = 84,000 bytes per client.
        var headers = (server.Net.Traffic.PacketsSent - packets) / 2 * 28;
        Console.WriteLine($"{units} moving units: {bytes / seconds / 1000:0.0} kB/s and client, "
            + $"with the headers of UDP and IP {(bytes + headers) / seconds / 1000:0.0} kB/s");

        void Step(int times)
        {
            for (; times > 0; times--)
                foreach (var field in clients.Prepend(server)) field.World.Step();
        }
    }

    static void Ticks(int units)
    {
        var (server, clients) = Match(units);
        foreach (var (name, field) in new[] { ("server", server), ("client", clients[0]) })
        {
            // Room for the 4000 samples that can come at most, 5000 rounds less the first 1000, so
            // Add never grows the list and its memory stays out of the count.
            var times = new List<double>(4000);
            var allocated = 0L;
            for (var i = 0; i < 5000; i++)
            {
                foreach (var other in clients.Prepend(server))
                {
                    var (start, before) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
                    other.World.Step();
                    // Every world is stepped in each round, but only the one under test gives
                    // samples, after the warm-up and while units move.
                    if (other != field || i < 1000 || Field.IsResting(server.Net.ServerTime)) continue;
                    times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                    allocated += GC.GetAllocatedBytesForCurrentThread() - before;
                }
            }
            times.Sort();
            Console.WriteLine($"{units} moving units, {name}: {times[times.Count / 2]:0.000} ms a tick "
                + $"(99 of 100 under {times[times.Count * 99 / 100]:0.000}), {allocated / times.Count} bytes");
        }
    }

    /// <summary>Random packets from a stranger and damaged ones from a player, while a match goes on.</summary>
    static void Noise(int packets)
    {
        const int PerTick = 50;
        using var stranger = new UdpClient();
        var server = Field.Serve();
        var errors = 0;
        server.World.Logger.Written += line => errors++;
        server.Fill(60);
        using var link = new RoughLink(server.Net.Port);
        var port = new IPEndPoint(IPAddress.Loopback, server.Net.Port);
        var (honest, damaged) = (Watch(server), Watch(server, link));
        var random = new RandomSource(1);
        var (memory, joins) = (0L, 0);
        for (var tick = 0; tick < packets / PerTick; tick++)
        {
            // The baseline is taken after 1000 ticks, so that what the start needs is not counted
            // as growth. 500,000 packets make 10,000 ticks; below 50,050 packets this tick would
            // not come.
            if (tick == 1000) memory = GC.GetTotalMemory(true);
            for (var i = 0; i < PerTick; i++) stranger.Send(RoughLink.Noise(random), port);
            // The line stays whole until the player is connected, so that damage does not hinder
            // his joining.
            link.Damage = damaged.Net.IsConnected ? 0.5 : 0;
            if (damaged.Net.IsConnected)
                damaged.World.Run(() => ClientEmoteEvent.Post(damaged.Net.ConnectionId, tick % 30));
            else if (tick % 50 == 0)
            {
                damaged.Join(link.EndPoint, server.Net.Key.Public);
                joins++;
            }
            foreach (var field in new[] { server, honest, damaged })
            {
                field.World.Step();
                link.Run();
            }
        }
        Console.WriteLine($"{packets:N0} random packets and a damaged line ({joins} new joins): {errors} errors, "
            + $"{(GC.GetTotalMemory(true) - memory) / 1024} kB more memory, "
            + $"the other client is {(honest.Net.IsConnected ? "still there" : "LOST")}");
    }

    /// <summary>
    /// Over a line with 100 ms there and back: after a second without any packet, and after a fresh start.
    /// </summary>
    static void Recovery()
    {
        var server = Field.Serve();
        server.Fill(60);
        using var link = new RoughLink(server.Net.Port) { Delay = 0.05 };
        var client = Watch(server, link);
        Live(3, () => false);
        for (var i = 0; i < 3; i++)
        {
            // Each cut begins at the same point of a two-second cycle of server time, which makes
            // the three rounds comparable.
            Live(4, () => server.Net.ServerTime % 2 is > 0.2f and < 0.25f);
            link.Loss = 1;
            Live(1.3, () => false);
            link.Loss = 0;
            // The clock starts when the line is back. About 3000 ms means that the tables did not
            // become equal in time.
            var blackout = Live(3, () => client.Table() == server.Table());
            client.World.Run(client.Net.ServerConnection!.Disconnect);
            Live(2, () => client.Net.ServerConnection is null);
            client.Join(link.EndPoint, server.Net.Key.Public);
            var rejoin = Live(3, () => client.Net.Entities.Count == server.Net.Entities.Count);
            Console.WriteLine($"60 units, 100 ms ping: all equal {blackout * 1000:0} ms after a second of silence, "
                + $"back after {rejoin * 1000:0} ms");
        }

        // Steps both worlds in real time until the condition holds or the seconds are over. The
        // time it returns is the only sign of which came first.
        double Live(double seconds, Func<bool> until)
        {
            var clock = Stopwatch.StartNew();
            for (var step = 1; clock.Elapsed.TotalSeconds < seconds && !until(); step++)
            {
                server.World.Step();
                client.World.Step();
                // Step 5 ends at 0.1 s on the clock. Running the link in between lets packets
                // arrive within a tick; a step that is late skips the wait, so that the next ones
                // catch up.
                while (clock.Elapsed.TotalSeconds < step * 0.02)
                {
                    link.Run();
                    Thread.Sleep(1);
                }
            }
            return clock.Elapsed.TotalSeconds;
        }
    }
}
