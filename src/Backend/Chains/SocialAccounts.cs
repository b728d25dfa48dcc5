using System.Collections.Concurrent;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Backend.Hosting;
using Microsoft.AspNetCore.WebUtilities;

namespace Backend.Chains;

/// <summary>
/// Gives players a wallet for an account that they have elsewhere: the same one each time. The services themselves can't be
/// reached from here; on a maker's machine a page in the browser stands in for them. Key and proof go to nobody but the game
/// that has begun: it alone knows what belongs to the question.
/// </summary>
sealed class SocialAccounts(Secrets secrets, IdentityProofs proofs, TimeProvider time)
{
    const int LongestName = 100, MostOpen = 1000;
    static readonly TimeSpan goodFor = TimeSpan.FromMinutes(5);

    sealed record Approval(string Challenge, string Provider, string Account, DateTimeOffset Until);
    public sealed record KeyRequest(string State, string Verifier);

    readonly ConcurrentDictionary<string, Approval> approved = [];

    public static void Map(WebApplication app, BackendSettings settings)
    {
        if (!settings.HasAccountServices) return;
        app.MapGet("social/{provider}", (string provider, string state, string challenge, string? hint, SocialAccounts accounts) =>
            accounts.IsOfOwner(state, challenge)
                ? Results.Content(Page(provider, state, challenge, hint ?? ""), "text/html", Encoding.UTF8)
                : Results.NotFound()).ForBrowsers();
        app.MapPost("social/{provider}", async (string provider, HttpRequest request, SocialAccounts accounts) =>
        {
            if (await FormOf(request) is not { } form) return Results.BadRequest();
            return accounts.Approve(provider, $"{form["state"]}", $"{form["challenge"]}", $"{form["account"]}")
                ? Results.Content(Document("<h1>Done</h1><p>The game goes on.</p>"), "text/html", Encoding.UTF8) : Results.BadRequest();
        }).ForBrowsers();
        app.MapPost("social/key", (KeyRequest request, SocialAccounts accounts) =>
            accounts.Take(request) is { } found ? Results.Json(found) : Results.NoContent());
    }

    /// <summary>None where it is no form, or a broken one.</summary>
    static async Task<IFormCollection?> FormOf(HttpRequest request)
    {
        try
        {
            return request.HasFormContentType ? await request.ReadFormAsync() : null;
        }
        catch (Exception error) when (error is InvalidDataException or IOException or NotSupportedException)
        {
            return null;
        }
    }

    /// <summary>Whether a game of this backend's owner asks. Other users of the machine reach the page, too.</summary>
    bool IsOfOwner(string state, string challenge) => SecretText.IsSame(state, BackendAddress.Sign(challenge, secrets.OwnerKey));

    bool Approve(string provider, string state, string challenge, string account)
    {
        var now = time.GetUtcNow();
        foreach (var (old, approval) in approved)
            if (approval.Until < now) approved.TryRemove(old, out _);
        return account.Trim().Length is > 0 and <= LongestName && IsOfOwner(state, challenge) && challenge.Length == 43 && approved.Count < MostOpen
            && approved.TryAdd(state, new(challenge, provider, account.Trim().ToLowerInvariant(), now + goodFor));
    }

    object? Take(KeyRequest request)
    {
        if (request is not { State: { } state, Verifier: not null }
            || !approved.TryGetValue(state, out var approval) || approval.Until < time.GetUtcNow()) return null;
        var answer = WebEncoders.Base64UrlEncode(SHA256.HashData(Encoding.UTF8.GetBytes(request.Verifier)));
        if (!SecretText.IsSame(answer, approval.Challenge)
            || !approved.TryRemove(request.State, out _)) return null;
        var account = Encoding.UTF8.GetBytes($"{approval.Provider.ToLowerInvariant()}\n{approval.Account}");
        var key = HKDF.DeriveKey(HashAlgorithmName.SHA256, secrets.WalletSeed, 32, info: account);
        var proof = Enum.TryParse<IdentityProvider>(approval.Provider, out var provider) ? proofs.Make(provider, approval.Account) : null;
        return new { privateKey = Convert.ToHexStringLower(key), email = approval.Account, proof };
    }

    static string Page(string provider, string state, string challenge, string hint)
    {
        static string Safe(string text) => WebUtility.HtmlEncode(text);
        return Document($"""
            <h1>{Safe(provider)}</h1><p>This page stands in for it on this machine. Who do you want to be?</p>
            <form method="post"><input name="account" value="{Safe(hint)}" placeholder="Account" autofocus required maxlength="{LongestName}">
            <input type="hidden" name="state" value="{Safe(state)}"><input type="hidden" name="challenge" value="{Safe(challenge)}">
            <button>Sign in</button></form>
            """);
    }

    static string Document(string body) => $$"""
        <!doctype html><meta charset="utf-8"><title>Sign in</title>
        <style>
        body{font:20px system-ui;max-width:24em;margin:15vh auto;color:#2A1A5E;text-align:center}
        input,button{font:inherit;padding:.6em;margin:.4em;border-radius:.6em;border:2px solid #C9B9FF}
        button{background:#FFB21C;border:0}
        </style>
        {{body}}
        """;
}
