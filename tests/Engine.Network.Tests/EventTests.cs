namespace Engine.Network.Tests;

public class EventTests : NetworkTest
{
    readonly Peer ann, ben;

    public EventTests()
    {
        (ann, ben) = (Client("Ann"), Client("Ben"));
        Step(10);
        foreach (var peer in peers) peer.Ear.Heard.Clear();
    }

    void Expect(string server, string first, string second)
    {
        Step(5);
        Assert.Equal((server, first, second),
            (string.Join(", ", Server.Ear.Heard), string.Join(", ", ann.Ear.Heard), string.Join(", ", ben.Ear.Heard)));
        foreach (var peer in peers) peer.Ear.Heard.Clear();
    }

    [Fact]
    public void Everyone_hears_what_anyone_says_to_everyone()
    {
        ann.World.Run(() => Shout.Post("hi", 2));
        Expect("hi from 2", "hi from here", "hi from 3");
    }

    [Theory]
    [InlineData(GlobalTargets.Others, "", "x from 2", "x from 3")]
    [InlineData(GlobalTargets.OnlyServer, "x from here", "", "")]
    [InlineData(GlobalTargets.AllClients, "", "x from 2", "x from 3")]
    [InlineData(GlobalTargets.OnlySelf, "x from here", "", "")]
    public void The_server_chooses_who_hears(GlobalTargets targets, string server, string first, string second)
    {
        Server.World.Run(() => Shout.Post(targets, "x", 0));
        Expect(server, first, second);
    }

    [Fact]
    public void One_connection_can_be_told_alone()
    {
        Server.World.Run(() => Verdict.Post(Server.Network.Connections[1], default, new Pass { Name = "guilty" }));
        Expect("", "", "verdict guilty");
    }

    [Fact]
    public void Events_keep_their_order_with_creations()
    {
        var known = new List<bool>();
        ann.Ear.OnShout = _ => known.Add(ann.Walkers.Count == 1);
        Server.World.Run(() =>
        {
            Shout.Post("before", 0);
            Server.Spawn();
            Shout.Post("after", 0);
        });
        Step(5);
        Assert.Equal([false, true], known);
    }

    [Fact]
    public void An_answer_is_never_delivered_inside_the_question()
    {
        Server.Ear.OnShout = shout =>
        {
            if (shout.Words == "question") Shout.Post("answer", 0);
            Server.Ear.Heard.Add("end");
        };
        Server.World.Run(() => Shout.Post("question", 0));
        Step(5);
        Assert.Equal(["question from here", "end", "answer from here", "end"], Server.Ear.Heard);
    }

    [Fact]
    public void A_listener_that_fails_harms_no_other()
    {
        var (broken, late) = (new Ear { OnShout = _ => throw new FormatException("broken") }, new Ear());
        Server.World.Run(() => Server.World.Spawn(new SceneObject { broken, late }));
        ann.World.Run(() =>
        {
            Shout.Post("one", 2);
            Shout.Post("two", 2);
        });
        Step(5);
        Assert.Equal(["one from 2", "two from 2"], late.Heard);
        Assert.Equal(2, Server.Log.Count(line => line.Contains("broken")));
    }

    [Fact]
    public void A_client_speaks_only_for_itself_and_never_for_the_server()
    {
        ann.World.Run(() =>
        {
            Shout.Post("I am Ben", 3);
            Assert.Equal("You are not the server, you can not raise this event",
                Assert.Throws<NetworkException>(() => Verdict.Create()).Message);
            new Verdict().Send(); // past the check
        });
        Step(5);
        Assert.Empty(Server.Ear.Heard);
        Assert.Empty(ben.Ear.Heard);
    }

    [Fact]
    public void An_event_on_an_entity_reaches_only_its_components()
    {
        var walkers = new[] { Server.Spawn(), Server.Spawn() };
        Step(5);
        Server.World.Run(() => Shout.Post(walkers[1].Entity!, "you", 0));
        Expect("", "", "");
        foreach (var peer in peers)
        {
            Assert.Equal("hears you", peer.Walkers[1].Diary[^1]);
            Assert.DoesNotContain("hears you", peer.Walkers[0].Diary);
        }
    }

    [Fact]
    public void A_chatterbox_is_heard_a_hundred_times_a_second()
    {
        ann.World.Run(() =>
        {
            for (var i = 0; i < 1000; i++) Shout.Post("spam", 2);
        });
        Step(10);
        Assert.InRange(ben.Ear.Heard.Count, 90, 130);
    }
}
