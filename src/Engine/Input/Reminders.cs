namespace Engine;

/// <summary>A message for a player who is away.</summary>
/// <param name="Picture">A file, or null.</param>
public sealed record Reminder(int Id, DateTime At, string Title, string Text, string? Picture = null);

/// <summary>
/// Messages that the desktop shows when their time has come, also while the window is put away and the world sleeps. None
/// outlives the program.
/// </summary>
public sealed class Reminders
{
    readonly World world = World.Current;
    readonly List<Reminder> waiting = [];
    readonly HashSet<int> shown = [];

    public static Reminders Current => World.Current.Slot<Reminders>();

    /// <summary>Whether this kind of desktop shows them. Elsewhere nobody is offered any.</summary>
    public bool CanBeShown { get; set; } = OperatingSystem.IsLinux();

    /// <summary>Set by the program, where there is a desktop to show them.</summary>
    public Action<Reminder>? Show { get; set; }
    public Action<int>? Withdraw { get; set; }

    /// <summary>The player has come back by a tap on this one.</summary>
    public event Action<int>? Opened;

    public bool IsScheduled(int id) => waiting.Exists(reminder => reminder.Id == id);

    public void Schedule(Reminder reminder) => waiting.Add(reminder);

    /// <summary>Whether it still waits or can be seen already.</summary>
    public void Cancel(int id)
    {
        waiting.RemoveAll(reminder => reminder.Id == id);
        if (shown.Remove(id)) Withdraw?.Invoke(id);
    }

    public void Open(int id) => Opened?.Invoke(id);

    /// <summary>Called by the window, whether it is seen or not.</summary>
    public void ShowDue()
    {
        for (var i = waiting.Count - 1; i >= 0; i--)
        {
            if (waiting[i] is not { } reminder || reminder.At > world.Time.UtcNow) continue;
            waiting.RemoveAt(i);
            shown.Add(reminder.Id);
            Show?.Invoke(reminder);
        }
    }
}
