using System.Globalization;
using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

public enum Reachability { None, Carrier, LocalNetwork }

/// <summary>The machine that the game runs on, or the phone that it stands for.</summary>
public sealed class Device
{
    public static Device Current => World.Current.Slot<Device>();

    const string IdFile = "device";

    string? uniqueId;
    int seenChanges = -1;
    Reachability reachable;

    public string Model { get; set; } = $"{RuntimeInformation.OSDescription} {RuntimeInformation.OSArchitecture}";
    public string Name { get; set; } = Environment.MachineName;

    /// <summary>The language and country that the system is set to.</summary>
    public CultureInfo Language { get; set; } = CultureInfo.CurrentUICulture;

    /// <summary>Tells this installation from all others: each profile counts as a device of its own.</summary>
    public string UniqueId => uniqueId ??= ProfileFiles.Current.Read(IdFile, ReadId) ?? MakeId();

    static string? ReadId(byte[] content) =>
        Guid.TryParse(Encoding.UTF8.GetString(content), out var id) ? id.ToString("N") : null;

    static string MakeId()
    {
        var made = Guid.NewGuid().ToString("N");
        ProfileFiles.Current.Write(IdFile, Encoding.UTF8.GetBytes(made));
        return made;
    }

    /// <summary>Set to pretend a lost or another connection; null looks at the machine itself.</summary>
    public Reachability? PretendedReachability { get; set; }

    /// <summary>
    /// How far the network reaches. A machine with nothing but itself counts as connected: its backend may run on it.
    /// </summary>
    public Reachability Reachability
    {
        get
        {
            if (PretendedReachability is { } pretended) return pretended;
            if (seenChanges == NetworkChanges.Count) return reachable;
            seenChanges = NetworkChanges.Count;
            return reachable = NetworkInterface.GetAllNetworkInterfaces()
                .Any(network => network.OperationalStatus is OperationalStatus.Up or OperationalStatus.Unknown)
                    ? Reachability.LocalNetwork : Reachability.None;
        }
    }

    /// <summary>Reachability is asked for in every frame, and asking the system is dear: it tells when something has changed.</summary>
    static class NetworkChanges
    {
        static int count;

        static NetworkChanges()
        {
            NetworkChange.NetworkAddressChanged += static (_, _) => Interlocked.Increment(ref count);
            NetworkChange.NetworkAvailabilityChanged += static (_, _) => Interlocked.Increment(ref count);
        }

        public static int Count => Volatile.Read(ref count);
    }
}
