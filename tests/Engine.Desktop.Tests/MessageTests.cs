using System.Diagnostics;
using System.Threading.Channels;
using Tmds.DBus.Protocol;

namespace Engine.Desktop.Tests;

/// <summary>Reminders on a desktop that is as small as can be: a real bus, and one program that takes messages.</summary>
public sealed class MessageTests : IDisposable
{
    const string Name = "org.freedesktop.Notifications", Place = "/org/freedesktop/Notifications";

    static readonly TimeSpan patience = TimeSpan.FromSeconds(20);

    /// <summary>Without the services of this machine's own desktop: they would start as soon as somebody speaks to them.</summary>
    const string Rules = """
        <busconfig>
          <type>session</type>
          <listen>unix:tmpdir=/tmp</listen>
          <policy context="default"><allow send_destination="*" eavesdrop="true"/><allow eavesdrop="true"/><allow own="*"/></policy>
        </busconfig>
        """;

    readonly string rules;
    readonly Process daemon;
    readonly string address;
    readonly Reminders reminders;
    readonly World world = new();
    readonly Channel<int> opened = Channel.CreateUnbounded<int>();
    readonly DesktopMessages messages;

    public MessageTests()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Other systems have another way.");
        File.WriteAllText(rules = Path.GetTempFileName(), Rules);
        daemon = Process.Start(new ProcessStartInfo("dbus-daemon", [$"--config-file={rules}", "--nofork", "--print-address"])
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
        })!;
        address = daemon.StandardOutput.ReadLine()!;
        reminders = world.Slot<Reminders>();
        messages = new("Brightfall", "/icon.png", world.Logger, id => opened.Writer.TryWrite(id)) { Address = address };
        messages.Serve(reminders);
    }

    public void Dispose()
    {
        messages.Dispose();
        world.Dispose();
        daemon.Kill();
        daemon.WaitForExit();
        daemon.Dispose();
        File.Delete(rules);
    }

    /// <summary>Tells what it is asked, and numbers messages from 7 on.</summary>
    sealed class Desktop : IPathMethodHandler
    {
        readonly Channel<string> heard = Channel.CreateUnbounded<string>();
        uint number = 6;

        public string Path => Place;
        public bool HandlesChildPaths => false;
        public Task<string> Next => heard.Reader.ReadAsync().AsTask().WaitAsync(patience);

        public ValueTask HandleMethodAsync(MethodContext context)
        {
            var reader = context.Request.GetBodyReader();
            if (context.Request.MemberAsString == "CloseNotification")
            {
                heard.Writer.TryWrite($"close {reader.ReadUInt32()}");
                context.ReplyError($"{Name}.Error", "It is gone."); // a tap takes the message away
                return default;
            }
            reader.ReadString();
            reader.ReadUInt32();
            reader.ReadString();
            heard.Writer.TryWrite($"{reader.ReadString()}: {reader.ReadString()}");
            using var reply = context.CreateReplyWriter("u");
            reply.WriteUInt32(++number);
            context.Reply(reply.CreateMessage());
            return default;
        }
    }

    void Remind(int id, string title)
    {
        reminders.Schedule(new(id, world.Time.UtcNow, title, "Come back"));
        reminders.ShowDue();
    }

    [Fact]
    public async Task A_reminder_is_shown_and_brings_the_player_back_and_is_taken_away()
    {
        var complaint = new TaskCompletionSource();
        world.Logger.Written += _ => complaint.TrySetResult();
        Remind(3, "Nobody takes it yet"); // the service may come later than the game
        await complaint.Task.WaitAsync(patience);

        using var bus = new DBusConnection(address);
        await bus.ConnectAsync();
        var desktop = new Desktop();
        bus.AddMethodHandler(desktop);
        await bus.RequestNameAsync(Name);

        Remind(3, "Sandığın hazır!");
        Remind(4, "Savaş!");
        Assert.Equal("Sandığın hazır!: Come back", await desktop.Next);
        Assert.Equal("Savaş!: Come back", await desktop.Next);
        foreach (var number in (uint[])[99, 7]) Tap(bus, number); // 99 belongs to another program
        Assert.Equal(3, await opened.Reader.ReadAsync().AsTask().WaitAsync(patience));
        Assert.False(opened.Reader.TryRead(out _));
        foreach (var id in (int[])[3, 4]) reminders.Cancel(id);
        Assert.Equal("close 7", await desktop.Next);
        Assert.Equal("close 8", await desktop.Next);
    }

    static void Tap(DBusConnection bus, uint number)
    {
        using var writer = bus.GetMessageWriter();
        writer.WriteSignalHeader(null, Place, Name, "ActionInvoked", "us");
        writer.WriteUInt32(number);
        writer.WriteString("default");
        Assert.True(bus.TrySendMessage(writer.CreateMessage()));
    }
}
