using System.Collections.Immutable;
using System.Security.Cryptography;
using System.Text;

namespace Engine.Network;

/// <summary>
/// All that client and server must agree on: states, events, tokens and scenes, each known by a number.
/// </summary>
public sealed class NetworkSchema
{
    readonly RecordType?[] types = new RecordType?[32];
    readonly TokenType[] tokens;

    public NetworkSchema(StateType[] states, EventType[] events, TokenType[] tokens, ImmutableArray<string> scenes)
    {
        this.tokens = tokens;
        Scenes = scenes;
        foreach (var type in states.Concat<RecordType>(events)) types[type.Id] = type;
        var text = string.Join('\n', [.. types.Select(t => $"{t}"), .. tokens.Select(t => t.Type.Name), .. scenes]);
        Fingerprint = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)), 0, 8);
    }

    /// <summary>Differs whenever two programs could misunderstand each other.</summary>
    public string Fingerprint { get; }

    public ImmutableArray<string> Scenes { get; }

    public T? Find<T>(int id) where T : RecordType => types[id & 31] as T;

    internal int NumberOf(ProtocolToken token)
    {
        var number = Array.FindIndex(tokens, t => t.Type == token.GetType());
        return number >= 0 ? number : throw new NetworkException($"The schema lists no {token.GetType().Name}.");
    }

    internal ProtocolToken? CreateToken(int number) => number < tokens.Length ? tokens[number].Create() : null;
}

/// <summary>A type of state or event: its number and its properties.</summary>
public abstract class RecordType(int id, string name, Property[] properties)
{
    public const int IdWidth = 5;

    public int Id => id;
    public string Name => name;
    public ReadOnlySpan<Property> Properties => properties;

    public int IndexOf(string property)
    {
        var index = Array.FindIndex(properties, p => p.Name == property);
        return index >= 0 ? index : throw new ArgumentException($"{name} has no property named {property}.");
    }

    public override string ToString() => $"{id} {name} {string.Join<Property>(' ', properties)}";
}

/// <summary>A rule of the network was broken by the code that runs here.</summary>
public sealed class NetworkException(string message) : InvalidOperationException(message);
