/// <summary>
/// Passes the network's errors on to the engine's log, and first to whoever gathers them from all players.
/// </summary>
public sealed class VoduroDereve(Action<string>? report = null) : INetworkLog
{
    public void Info(string message) { }
    public void Debug(string message) { }
    public void Warn(string message) { }

    public void Error(string message)
    {
        var network = Network.Current;
        var role = Architecture.IsStandaloneServer ? "[Server]" : "[Client]";
        var (state, count) = network.IsConnected
            ? ("Network: Connected", $"Connections {Math.Max(1, network.Connections.Count)}")
            : ("Network: Disconnected", "");
        var line = $"ZARN {role} {state} {count} Msg: {message}";
        report?.Invoke(line);
        Log.Error(line);
    }

    public void Dispose() { }
}
