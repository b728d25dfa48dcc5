using System.Net.Http.Json;
using VelnorHttpService.Velnor.AuthService;

namespace Backend.Tests;

/// <summary>Someone who asks the backend: a player, a match server, or nobody in particular.</summary>
sealed class Caller(HttpClient client, string gameId)
{
    public long Id { get; set; }
    public string? Token { get; set; }
    public string? RefreshToken { get; set; }
    public string? SecretKey { get; init; }
    public string? EntityToken { get; set; }

    public async Task<T> Get<T>(string path) => await Read<T>(await Send(HttpMethod.Get, path));
    public async Task<T> Post<T>(string path, object? input = null) =>
        await Read<T>(await Send(HttpMethod.Post, path, input));

    public Task<UserGameStateDto> State() => Get<UserGameStateDto>("UserGameStateClient/GetUserGameState?");

    public async Task Renew() =>
        Token = (await Post<GuestAuthOutput>("api/TokenAuth/Refresh", new { RefreshToken })).accessToken;

    public async Task<long> Balance(ItemType type) =>
        (await Get<GetAllInventoryOutput>($"InventoryClient/GetAll?ItemTypes={(int)type}")).Items[0].Amount;

    /// <summary>What the backend answers to something that it must not do.</summary>
    public async Task<ErrorCode> Refused(string path, object? input = null, HttpMethod? method = null)
    {
        using var response = await Send(method ?? HttpMethod.Post, path, input);
        var text = await response.Content.ReadAsStringAsync();
        Assert.False(response.IsSuccessStatusCode, text);
        var failure = System.Text.Json.JsonSerializer.Deserialize<HttpErrorResultDto>(text, WireFormat.Options)!;
        Assert.Equal((int)response.StatusCode, failure.StatusCode);

        // A sentence, one "-" and a number: callers take it apart there.
        var parts = failure.Error!.Message!.Split('-');
        Assert.Equal(2, parts.Length);
        return (ErrorCode)int.Parse(parts[1]);
    }

    public Task<HttpResponseMessage> Send(HttpMethod method, string path, object? input = null, bool isPath = false)
    {
        // Most areas are named like classes, and are in one place.
        var request = new HttpRequestMessage(method, char.IsUpper(path[0]) && !isPath ? $"api/services/app/{path}" : path);
        request.Headers.Add("GameId", gameId);
        if (Token is not null) request.Headers.TryAddWithoutValidation("Authorization", $"Bearer {Token}");
        if (EntityToken is not null) request.Headers.Add("X-EntityToken", EntityToken);
        if (SecretKey is not null) request.Headers.Add("secretKey", SecretKey);
        if (method == HttpMethod.Post)
            request.Content = JsonContent.Create(input ?? new { }, options: WireFormat.Options);
        return client.SendAsync(request);
    }

    static async Task<T> Read<T>(HttpResponseMessage response)
    {
        using (response)
        {
            Assert.True(response.IsSuccessStatusCode,
                $"{(int)response.StatusCode} {await response.Content.ReadAsStringAsync()}");
            return (await response.Content.ReadFromJsonAsync<HttpResultDto<T>>(WireFormat.Options))!.Result!;
        }
    }
}
