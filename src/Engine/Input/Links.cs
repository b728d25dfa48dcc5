namespace Engine;

/// <summary>
/// Hands addresses to whoever is there for them: web pages to the browser, links of other programs to those, and the
/// game's own, when somebody opens one, to the game.
/// </summary>
public sealed class Links
{
    Action<string>? arrived;
    string? early;

    public static Links Current => World.Current.Slot<Links>();

    /// <summary>Set by the program; tells whether somebody has taken the address.</summary>
    public Func<Uri, bool>? Opener { get; set; }

    /// <summary>Whether it was opened. Only web addresses and the schemes that are named are.</summary>
    public bool Open(string address, params ReadOnlySpan<string> schemes) =>
        Uri.TryCreate(address, UriKind.Absolute, out var link)
        && (link.Scheme == Uri.UriSchemeHttps || link.Scheme == Uri.UriSchemeHttp || schemes.Contains(link.Scheme))
        && Opener?.Invoke(link) == true;

    /// <summary>Somebody has opened a link of the game. Whoever listens first also hears of the one that started the program.</summary>
    public event Action<string> Arrived
    {
        add
        {
            arrived += value;
            if (early is not { } link) return;
            early = null;
            value(link);
        }
        remove => arrived -= value;
    }

    public void Arrive(string link)
    {
        if (arrived is null) early = link;
        else arrived(link);
    }
}
