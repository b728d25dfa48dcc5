namespace Backend.Realtime;

/// <summary>What players are told once the change that it is about is certain.</summary>
sealed class News(Channels channels)
{
    readonly List<(long Player, string Type, string Content)> waiting = [];

    public void Tell(long player, string type, string content) => waiting.Add((player, type, content));
    public void Forget() => waiting.Clear();

    public async Task Send()
    {
        await Task.WhenAll(waiting.Select(news => channels.Tell(news.Player, news.Type, news.Content))); // one may be slow to listen
        waiting.Clear();
    }
}
