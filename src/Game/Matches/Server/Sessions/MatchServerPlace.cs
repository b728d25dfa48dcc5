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
    public ServerListingMode ListingMode = Given(MatchServerEnvironment.ListingMode) is not null
        ? (ServerListingMode)Number(MatchServerEnvironment.ListingMode)
        : CommandLine.Current switch
        {
            { IsLocalServer: true } => ServerListingMode.LocalDevelopment,
            { DeveloperChannel: > 0 } => ServerListingMode.Development,
            _ => ServerListingMode.Live,
        };
    public int Channel = Given(MatchServerEnvironment.Channel) is not null
        ? Number(MatchServerEnvironment.Channel) : CommandLine.Current.DeveloperChannel;

    static string? Given(string name) => Environment.GetEnvironmentVariable(name) is { Length: > 0 } text ? text : null;

    static int Number(string name) =>
        int.TryParse(Given(name), CultureInfo.InvariantCulture, out var number) ? number : 0;
}
