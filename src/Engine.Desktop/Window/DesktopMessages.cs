using Tmds.DBus.Protocol;

namespace Engine.Desktop;

/// <summary>
/// Shows reminders by the service that Linux desktops have for the messages of all programs. The game never waits for it,
/// and does without where there is none.
/// </summary>
/// <param name="icon">The file with the program's picture.</param>
/// <param name="opened">Hears on any thread which reminder was tapped.</param>
public sealed class DesktopMessages(string program, string icon, Logger logger, Action<int> opened) : IDisposable
{
    const string Service = "org.freedesktop.Notifications", Place = "/org/freedesktop/Notifications";

    /// <summary>What the service calls a tap on the message itself.</summary>
    const string Tap = "default";

    static readonly TimeSpan patience = TimeSpan.FromSeconds(0.5);

    /// <summary>The service's own numbers of what is shown. Only one <see cref="Next"/> at a time touches them.</summary>
    readonly Dictionary<int, uint> shown = [];

    DBusConnection? bus;
    Task last = Task.CompletedTask;

    /// <summary>Where the desktop's programs speak to each other; null where they don't.</summary>
    public string? Address { get; init; } = DBusAddress.Session;

    public void Serve(Reminders reminders)
    {
        reminders.Show = reminder => Next(() => Show(reminder));
        reminders.Withdraw = id => Next(() => Withdraw(id));
    }

    /// <summary>One after the other: what is withdrawn has been shown before.</summary>
    void Next(Func<Task> work)
    {
        lock (shown)
        {
            var before = last;
            last = Task.Run(() => After(before, work));
        }
    }

    async Task After(Task before, Func<Task> work)
    {
        await before;
        try
        {
            await work();
        }
        catch (DBusExceptionBase error)
        {
            logger.Info($"The desktop takes no messages: {error.Message}");
            bus?.Dispose();
            bus = null; // the next one tries anew
            shown.Clear();
        }
    }

    async Task Show(Reminder reminder)
    {
        if (Address is null) return;
        if (bus is null)
        {
            var made = new DBusConnection(Address);
            await made.ConnectAsync();
            await made.WatchSignalAsync(Service, Place, Service, "ActionInvoked",
                static (message, _) => Read(message), (Notification<(uint, string)> tap) => Hear(tap), ObserverFlags.None, emitOnCapturedContext: false);
            bus = made;
        }
        shown[reminder.Id] = await bus.CallMethodAsync(Message(bus, reminder), static (reply, _) => reply.GetBodyReader().ReadUInt32());
    }

    MessageBuffer Message(DBusConnection bus, Reminder reminder)
    {
        using var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, "Notify", "susssasa{sv}i");
        writer.WriteString(program);
        writer.WriteUInt32(0); // replaces none
        writer.WriteString(icon);
        writer.WriteString(reminder.Title);
        writer.WriteString(reminder.Text);
        writer.WriteArray((string[])[Tap, program]);
        writer.WriteDictionary(Hints(reminder));
        writer.WriteInt32(-1); // stays as long as the desktop likes
        return writer.CreateMessage();
    }

    Dictionary<string, VariantValue> Hints(Reminder reminder)
    {
        var hints = new Dictionary<string, VariantValue> { ["desktop-entry"] = program.ToLowerInvariant() };
        if (reminder.Picture is { } picture) hints["image-path"] = picture;
        return hints;
    }

    async Task Withdraw(int id)
    {
        if (bus is null || !shown.Remove(id, out var number)) return;
        try
        {
            await bus.CallMethodAsync(Closing(bus, number));
        }
        catch (DBusErrorReplyException)
        {
            // The player has taken it away himself.
        }
    }

    static MessageBuffer Closing(DBusConnection bus, uint number)
    {
        using var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, "CloseNotification", "u");
        writer.WriteUInt32(number);
        return writer.CreateMessage();
    }

    static (uint, string) Read(Message message)
    {
        var reader = message.GetBodyReader();
        return (reader.ReadUInt32(), reader.ReadString());
    }

    /// <summary>The service tells all programs of all taps.</summary>
    void Hear(Notification<(uint Number, string Action)> tap)
    {
        if (!tap.HasValue || tap.Value.Action != Tap) return;
        Next(() =>
        {
            foreach (var (id, number) in shown)
                if (number == tap.Value.Number) opened(id);
            return Task.CompletedTask;
        });
    }

    /// <summary>A message that leads nowhere any more is taken away.</summary>
    public void Dispose()
    {
        Next(async () =>
        {
            foreach (var id in shown.Keys.ToList()) await Withdraw(id);
        });
        last.Wait(patience);
        bus?.Dispose();
    }
}
