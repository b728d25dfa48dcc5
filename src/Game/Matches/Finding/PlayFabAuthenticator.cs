namespace GameCore.Multiplayer;

/// <summary>Proves the player to the status hub until that has named the line itself, and what opens it.</summary>
public sealed class PlayFabAuthenticator(string entityToken, HttpMessageHandler inner) : DelegatingHandler(inner)
{
    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        PrepareRequest(request);
        return base.SendAsync(request, stop);
    }

    public void PrepareRequest(HttpRequestMessage request)
    {
        if (request.Headers.Authorization is null) request.Headers.Add("X-EntityToken", entityToken);
    }
}
