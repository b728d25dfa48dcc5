namespace Engine;

/// <summary>Hands addresses to whoever is there for them: web pages to the browser, links of other programs to those.</summary>
public sealed class Links
{
    public static Links Current => World.Current.Slot<Links>();

    /// <summary>Set by the program; tells whether somebody has taken the address.</summary>
    public Func<Uri, bool>? Opener { get; set; }

    /// <summary>Whether it was opened. Only web addresses and the schemes that are named are.</summary>
    public bool Open(string address, params ReadOnlySpan<string> schemes) =>
        Uri.TryCreate(address, UriKind.Absolute, out var link)
        && (link.Scheme == Uri.UriSchemeHttps || link.Scheme == Uri.UriSchemeHttp || schemes.Contains(link.Scheme))
        && Opener?.Invoke(link) == true;
}
