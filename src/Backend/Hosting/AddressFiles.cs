using System.Text.Json;

namespace Backend.Hosting;

/// <summary>Tells games and match servers of this machine how to reach the backend, as soon as they can.</summary>
sealed class AddressFiles(BackendSettings settings, Secrets secrets)
{
    static readonly JsonSerializerOptions format = new() { WriteIndented = true };

    public void Write(Uri[] own)
    {
        var port = own.Single(static address => address.Scheme == Uri.UriSchemeHttps).Port;
        var keys = new BackendKeys
        {
            Url = $"https://{settings.Host}:{port}/",
            Pages = own.FirstOrDefault(static address => address.Scheme == Uri.UriSchemeHttp)?.AbsoluteUri ?? "",
            Channel = $"{settings.Host}:{port}",
            GameId = secrets.GameId,
            Certificate = secrets.Certificate.ExportCertificatePem(),
            Build = settings.Build,
            OwnerKey = secrets.OwnerKey,
            SecretKey = secrets.SecretKey,
            TokenKey = secrets.TokenKey.ExportSubjectPublicKeyInfoPem(),
        };
        OwnFile.Write(Path.Combine(settings.Folder, BackendKeys.File), JsonSerializer.Serialize(keys, format));
        OwnFile.Write(Path.Combine(settings.Folder, BackendAddress.File),
            JsonSerializer.Serialize<BackendAddress>(keys, format));
    }
}
