using Game.Tests.BackendClient;
using GameCore.Multiplayer;
using GameData;
using VelnorHttpService;

namespace Game.Tests.Matches.Finding;

public sealed class TicketNewsTests(VeteransBackend backend) : IClassFixture<VeteransBackend>
{
    [Fact]
    public void A_player_hears_how_a_ticket_has_ended_even_if_the_line_opens_later()
    {
        using var player = new OnlineWorld();
        player.SignIn(backend.Folder);

        var early = File();
        Cancel();
        using var news = new TicketNews();
        Assert.True(player.Wait(news.Open));
        Assert.Equal("Requested", player.Wait(() => news.EndOf(early)).cancellationReason);
        var late = File();
        Cancel();
        Assert.Equal("Requested", player.Wait(() => news.EndOf(late)).cancellationReason);

        string File() => player.Wait(() => TicketService.File(MatchmakingPaths.MainQueue,
            new(new() { GameMode = "Clash" }, GiveUpAfterSeconds: 60))).Result!.ticketId!;
        void Cancel() => player.Wait(() => TicketService.CancelAll(MatchmakingPaths.MainQueue));
    }
}
