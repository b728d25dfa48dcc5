using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Engine.Network;

/// <summary>
/// The server's key pair. What a client says about itself is sealed to the public half, together with the server's
/// challenge: nobody on the way can read it, and a copy of it opens no other connection.
/// </summary>
public sealed class ServerKey : IDisposable
{
    public const int ChallengeSize = 16;
    const int TagSize = 16, CipherKeySize = 32;
    static readonly byte[] nonce = new byte[12]; // each message has a cipher key of its own

    readonly ECDiffieHellman pair;

    ServerKey(ECDiffieHellman pair) => this.pair = pair;

    public static ServerKey Create() => new(ECDiffieHellman.Create(ECCurve.NamedCurves.nistP256));

    /// <summary>The key pair that <see cref="Export"/> gave.</summary>
    public static ServerKey Import(ReadOnlySpan<byte> privateKey)
    {
        var pair = ECDiffieHellman.Create();
        pair.ImportPkcs8PrivateKey(privateKey, out _);
        return new(pair);
    }

    public byte[] Export() => pair.ExportPkcs8PrivateKey();

    /// <summary>The half that clients get to know, by the session list or their settings.</summary>
    public byte[] Public => pair.ExportSubjectPublicKeyInfo();

    public void Dispose() => pair.Dispose();

    /// <summary>
    /// Seals a message: the length of a passing public key, that key, a tag, and the unreadable rest.
    /// </summary>
    public static byte[] Seal(ReadOnlySpan<byte> message, byte[] challenge, byte[] serverKey)
    {
        using var server = ECDiffieHellman.Create();
        server.ImportSubjectPublicKeyInfo(serverKey, out _);
        using var passing = ECDiffieHellman.Create(server.ExportParameters(false).Curve);
        var key = passing.ExportSubjectPublicKeyInfo();
        var letter = new byte[2 + key.Length + TagSize + message.Length];
        BinaryPrimitives.WriteUInt16LittleEndian(letter, (ushort)key.Length);
        key.CopyTo(letter, 2);
        var rest = letter.AsSpan(2 + key.Length);
        using var cipher = Cipher(passing, server.PublicKey, challenge);
        cipher.Encrypt(nonce, message, rest[TagSize..], rest[..TagSize], challenge);
        return letter;
    }

    public bool TryOpen(ReadOnlySpan<byte> letter, byte[] challenge, out byte[] message)
    {
        message = [];
        if (letter.Length < 2) return false;
        var keySize = BinaryPrimitives.ReadUInt16LittleEndian(letter);
        if (letter.Length < 2 + keySize + TagSize) return false;
        try
        {
            using var passing = ECDiffieHellman.Create();
            passing.ImportSubjectPublicKeyInfo(letter.Slice(2, keySize), out _);
            var rest = letter[(2 + keySize)..];
            message = new byte[rest.Length - TagSize];
            using var cipher = Cipher(pair, passing.PublicKey, challenge);
            cipher.Decrypt(nonce, rest[TagSize..], rest[..TagSize], message, challenge);
            return true;
        }
        catch (Exception error) when (error is CryptographicException or ArgumentException)
        {
            return false;
        }
    }

    static AesGcm Cipher(ECDiffieHellman own, ECDiffieHellmanPublicKey other, byte[] challenge)
    {
        var secret = own.DeriveRawSecretAgreement(other);
        return new(HKDF.DeriveKey(HashAlgorithmName.SHA256, secret, CipherKeySize, challenge), TagSize);
    }
}
