namespace Engine.Network;

/// <summary>Somebody who writes down what the network has to say.</summary>
public interface INetworkLog : IDisposable
{
    void Info(string message);
    void Debug(string message);
    void Warn(string message);
    void Error(string message);
}

/// <summary>What the network has to say, for all its writers; without any, errors go to the world's log.</summary>
public sealed class NetworkLog(World world)
{
    readonly List<INetworkLog> writers = [];

    public void Add(INetworkLog writer) => writers.Add(writer);

    internal void Warn(string message)
    {
        foreach (var writer in writers) writer.Warn(message);
    }

    internal void Error(string message)
    {
        foreach (var writer in writers) writer.Error(message);
        if (writers.Count == 0) world.Logger.Error($"Network: {message}");
    }
}
