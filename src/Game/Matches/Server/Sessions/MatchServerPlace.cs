using System.Globalization;

namespace GameCore.Multiplayer;

/// <summary>Where and for whom this match server runs, as whoever started it has said.</summary>
public sealed class MatchServerPlace
{
    public static MatchServerPlace Current => World.Current.Slot<MatchServerPlace>();

    public string? Folder = Given(MatchServerEnvironment.Folder);
    public string Name = Given(MatchServerEnvironment.Name) ?? $"Server {Environment.ProcessId}";

    /// <summary>0 takes any that is free.</summary>
    public int Port = Number(MatchServerEnvironment.Port);
    public string Region = Given(MatchServerEnvironment.Region) ?? "";
    public ServerListingMode ListingMode = (ServerListingMode)Number(MatchServerEnvironment.ListingMode);
    public int Channel = Number(MatchServerEnvironment.Channel);

    static string? Given(string name) => Environment.GetEnvironmentVariable(name) is { Length: > 0 } text ? text : null;

    static int Number(string name) =>
        int.TryParse(Given(name), CultureInfo.InvariantCulture, out var number) ? number : 0;
}
