using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text.Json;

namespace Backend.Hosting;

/// <summary>Keys and certificate, made at the first start and kept in a file that only its owner can read.</summary>
public sealed class Secrets
{
    sealed record Kept(string GameId, string SecretKey, string TokenKey, string Certificate, string CertificateKey);

    Secrets(Kept kept)
    {
        GameId = kept.GameId;
        SecretKey = kept.SecretKey;
        TokenKey.ImportFromPem(kept.TokenKey);
        using var certificate = X509Certificate2.CreateFromPem(kept.Certificate, kept.CertificateKey);

        // Windows only serves with a certificate whose key came with it.
        Certificate = X509CertificateLoader.LoadPkcs12(certificate.Export(X509ContentType.Pkcs12), null);
    }

    public string GameId { get; }
    public string SecretKey { get; }
    public ECDsa TokenKey { get; } = ECDsa.Create();
    public X509Certificate2 Certificate { get; }

    public static Secrets In(string folder, string host)
    {
        var file = Path.Combine(folder, "secrets.json");
        if (!File.Exists(file)) OwnFile.Write(file, JsonSerializer.Serialize(Make(host)));
        return new(JsonSerializer.Deserialize<Kept>(File.ReadAllText(file))!);
    }

    static Kept Make(string host)
    {
        const string letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
        using var tokenKey = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        using var certificateKey = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        using var certificate = MakeCertificate(host, certificateKey);
        return new(
            "vln_" + RandomNumberGenerator.GetString(letters, 6),
            RandomNumberGenerator.GetString(letters + "%^!+", 64),
            tokenKey.ExportPkcs8PrivateKeyPem(),
            certificate.ExportCertificatePem(),
            certificateKey.ExportPkcs8PrivateKeyPem());
    }

    static X509Certificate2 MakeCertificate(string host, ECDsa key)
    {
        var request = new CertificateRequest($"CN={host}", key, HashAlgorithmName.SHA256);
        var names = new SubjectAlternativeNameBuilder();
        foreach (var name in new HashSet<string> { host, "localhost" })
            if (IPAddress.TryParse(name, out var address)) names.AddIpAddress(address);
            else names.AddDnsName(name);
        names.AddIpAddress(IPAddress.Loopback);
        names.AddIpAddress(IPAddress.IPv6Loopback);
        request.CertificateExtensions.Add(names.Build());
        request.CertificateExtensions.Add(new X509BasicConstraintsExtension(true, false, 0, true));
        request.CertificateExtensions.Add(new X509EnhancedKeyUsageExtension([new("1.3.6.1.5.5.7.3.1")], false));
        return request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddYears(10));
    }
}
