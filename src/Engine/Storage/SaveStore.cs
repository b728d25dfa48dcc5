using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// Whole records by key, each one a plain JSON document with the public fields and properties by their declared names.
/// What can't be set (a readonly field, a computed property) is not kept.
/// </summary>
public sealed class SaveStore
{
    static readonly JsonSerializerOptions format = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyFields = true,
        IgnoreReadOnlyProperties = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, // a name with accents stays legible
        WriteIndented = true,
    };

    public static SaveStore Current => World.Current.Slot<SaveStore>();

    readonly ProfileFiles files = ProfileFiles.Current;

    public bool Exists(string key) => files.Exists(FileName(key));

    /// <summary>The record as it was saved; null when there is none, or none that can be read.</summary>
    public T? Load<T>(string key) where T : class =>
        files.Read(FileName(key), content => JsonSerializer.Deserialize<T>(content, format));

    public void Save<T>(string key, T record) where T : class =>
        files.Write(FileName(key), JsonSerializer.SerializeToUtf8Bytes(record, format));

    public void Delete(string key) => files.Delete(FileName(key));

    /// <summary>
    /// Keys hold names that players chose. What isn't a plain letter or digit is replaced, and a digest tells apart
    /// what then looks the same, also on disks that don't know capitals.
    /// </summary>
    internal static string FileName(string key)
    {
        var name = new StringBuilder("records/");
        foreach (var letter in key.AsSpan(0, Math.Min(key.Length, 80)))
            name.Append(char.IsAsciiLetterOrDigit(letter) || letter == '.' ? letter : '_');
        var digest = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(key)).AsSpan(0, 8));
        return $"{name}-{digest}.json";
    }
}
