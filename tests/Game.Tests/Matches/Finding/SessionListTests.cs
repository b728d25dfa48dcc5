using Game.Tests.BackendClient;
using GameCore.Multiplayer;
using GameData;

namespace Game.Tests.Matches.Finding;

public sealed class SessionListTests(StartedBackend backend)
{
    [Theory]
    [InlineData(true, "127.0.0.1:27100")] // 10.9.8.7 is what the backend's machine calls itself at home
    [InlineData(false, "10.9.8.7:27100")]
    public void A_server_beside_the_backend_is_reached_where_the_player_reaches_that(bool isBeside, string expected)
    {
        using var player = new OnlineWorld();
        player.SignIn(backend.Folder);
        var listed = new ListedSession { Endpoint = "10.9.8.7:27100", BesideBackend = isBeside };
        Assert.Equal(expected, player.world.Run(() => SessionList.Read(listed).Address));
    }
}
