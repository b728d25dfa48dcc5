using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace GameCore.Multiplayer;

/// <summary>Tells who a player is, by the access token that the backend has signed.</summary>
static class AccessTokens
{
    /// <summary>What a token says of its player; none when the backend has not made it, or when its time is over.</summary>
    public static ZidezuVEZOvazuz? Verify(string token)
    {
        if (LocalBackend.Current.Address is not BackendKeys keys || !IsSigned(token, keys.TokenKey)) return null;
        var claims = HttpUtils.GetTokenData(token);
        return claims is { iss: BackendKeys.TokenIssuer } && claims.aud == keys.GameId
            && DateTime.UnixEpoch.AddSeconds(claims.exp) > World.Current.Time.UtcNow ? claims : null;
    }

    static bool IsSigned(string token, string publicKey)
    {
        if (token.Split('.') is not [var header, var payload, var signature]) return false;
        try
        {
            using var key = ECDsa.Create();
            key.ImportFromPem(publicKey);
            return key.VerifyData(Encoding.ASCII.GetBytes($"{header}.{payload}"), Base64Url.DecodeFromChars(signature),
                HashAlgorithmName.SHA256);
        }
        catch (FormatException)
        {
            return false;
        }
    }
}
