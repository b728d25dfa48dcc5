using System.Security.Cryptography;
using System.Text;

namespace GameData;

/// <summary>Ids that follow from names, so that game, match server and backend agree on them without a list.</summary>
public static class Ids
{
    public static Guid Of(string name) => new(SHA256.HashData(Encoding.UTF8.GetBytes(name)).AsSpan(0, 16));
}
