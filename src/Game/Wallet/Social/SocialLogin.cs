using System.Security.Cryptography;
using System.Text;

namespace Game.Wallet;

/// <summary>Signs in with an account that the player has elsewhere: he does it in his browser, and the game waits for the key.</summary>
public sealed class SocialLogin
{
    const double SecondsToWait = 300;

    public sealed record Response(string privateKey, string email, string? proof);

    int attempt;

    public event Action<Response>? OnLogin;
    public event Action? OnLogout;

    /// <summary>Ends when the player is signed in, has begun anew, or the time is over.</summary>
    public async Task Login(string provider, string hint = "")
    {
        var (mine, verifier) = (++attempt, Encode(RandomNumberGenerator.GetBytes(32)));
        var challenge = Encode(SHA256.HashData(Encoding.UTF8.GetBytes(verifier)));
        var state = BackendAddress.Sign(challenge, VelnorHttpService.LocalBackend.Current.Address?.OwnerKey ?? "");
        var page = $"{WalletSessionInfo.Pages}/social/{Uri.EscapeDataString(provider)}?state={state}&challenge={challenge}&hint={Uri.EscapeDataString(hint)}";
        if (!Links.Current.Open(page)) throw new ChainException("There is no browser.");
        for (var end = World.Current.Time.RealNow + SecondsToWait; mine == attempt && World.Current.Time.RealNow < end;)
        {
            await World.Current.Scheduler.Delay(1, realTime: true);
            if (mine != attempt || await ChainClient.Current.Post<Response>($"{WalletSessionInfo.Gateway}/social/key",
                new { state, verifier }) is not { } response) continue;
            OnLogin?.Invoke(response);
            return;
        }
    }

    public void Stop() => attempt++;

    public void Logout()
    {
        Stop();
        OnLogout?.Invoke();
    }

    static string Encode(byte[] bytes) => Convert.ToBase64String(bytes).TrimEnd('=').Replace('+', '-').Replace('/', '_');
}
