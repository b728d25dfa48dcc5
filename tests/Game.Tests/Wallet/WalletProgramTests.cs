using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;
using Game.BackendClient.Web;
using Game.Tests.BackendClient;
using Game.Wallet;
using GameData;
using VelnorHttpService;

namespace Game.Tests.Wallet;

/// <summary>A game, the wallet program that it has connected with, and the chain that both ask.</summary>
public sealed class WalletProgramTests : IDisposable
{
    readonly StartedBackend backend;
    readonly OnlineWorld wallet;
    readonly string friend = $"0x{Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(20))}";
    OnlineWorld game = new();

    public WalletProgramTests(StartedBackend backend)
    {
        this.backend = backend;
        game.SignIn(backend.Folder);
        Enter(WalletScenes.Connect);
        game.Until(static () => WalletConnect.Instance is { ReadyForUserPrompt: true });
        wallet = new("--wallet", game.world.Run(static () => WalletConnect.Instance!.URI!), "--backend", Path.Combine(backend.Folder, BackendAddress.File));
        wallet.world.Run(() => wallet.world.Scenes.Load(WalletScenes.Program));
        Answer(true);
        Until(static () => Store.Connected);
    }

    public void Dispose()
    {
        game.Dispose();
        wallet.Dispose();
    }

    static WalletSessionInfo Store => WalletSessionInfo.Instance;

    void Enter(string scene) => game.world.Run(() => game.world.Scenes.Load(scene));
    void Until(Func<bool> isSo) => game.Until(isSo, beside: [wallet]);
    WalletApp? App => wallet.world.Run(() => wallet.world.Scenes.FindFirst<WalletApp>());

    /// <summary>The wallet's owner reads what is asked, and decides.</summary>
    string Answer(bool agrees)
    {
        Until(() => App?.Question is not null);
        var question = App!.Question!;
        wallet.world.Run(() => App.Decide(agrees));
        return question;
    }

    /// <summary>The wallet is the player's, and has something in it.</summary>
    void Fill() => game.Wait(() =>
    {
        Store.SaveData();
        return ChainClient.Current.Post<object>($"{WalletSessionInfo.Gateway}/faucet/goerli?key={LocalBackend.Current.Address!.OwnerKey}",
            new { Address = Store.Accounts[0], Wei = $"{Coins.Parse("3")}" })!;
    });

    /// <summary>The wallet has been asked to send coins.</summary>
    void Send(string coins)
    {
        game.world.Run(() => WalletHandover.Prepare(friend, coins));
        Enter(WalletScenes.Connect);
        Until(static () => !WalletHandover.HasTransfer && WalletConnect.ActiveSession is { Line.Waits: true });
    }

    /// <summary>The coins of the next one that the history hears of.</summary>
    string? NextTransfer()
    {
        Until(() =>
        {
            lock (game.log) return game.log.RemoveAll(static line => line.Text.StartsWith("Transaction Added", StringComparison.Ordinal)) > 0;
        });
        string? coins = null;
        game.world.Run(() => TransactionService.Instance.GetTransactions(all => coins = all[0].amount));
        Until(() => coins is not null);
        return coins;
    }

    /// <summary>Another game starts in the place of one that has not even said goodbye.</summary>
    OnlineWorld Kill()
    {
        var killed = game;
        game = new();
        game.SignIn(backend.Folder);
        return killed;
    }

    [Fact]
    public void A_wallet_is_the_players_once_its_owner_has_signed_with_its_key()
    {
        const string key = "WalletApp_key";
        var own = wallet.world.Run(static () => ProtectedStorage.Current[key])!;
        foreach (var (agrees, used) in new[] { (false, own), (true, new string('1', 64)), (true, own) })
        {
            Assert.Equal("", game.world.Run(static () => Preferences.Current.GetString("Wallet_personalSignID")));
            wallet.world.Run(() => ProtectedStorage.Current[key] = used);
            game.world.Run(static () => DemoActions.Instance!.OnClickPersonalSign());
            Answer(agrees);
            Until(static () => DemoActions.Instance!.personalSignButton.IsAvailable || WalletHandover.IsBackFromConnecting);
        }
        Assert.NotEqual("", game.world.Run(static () => Preferences.Current.GetString("Wallet_personalSignID")));
    }

    [Fact]
    public void Coins_go_and_stand_in_the_history_though_the_player_has_left_before_his_wallet_agreed()
    {
        Fill();
        Send("0.5");
        Enter(WalletScenes.Social);
        Assert.Contains("0.5 ETH", Answer(true));
        Assert.Equal("0.5", NextTransfer());
        Send("0.25"); // though the chain is not done with the first one
        Answer(true);
        Assert.Equal("0.25", NextTransfer());

        game.world.Run(static () => WalletHandover.WantsSignOut = true);
        Enter(WalletScenes.Connect);
        Until(static () => !Store.Connected);
        Assert.Null(game.world.Run(static () => ProtectedStorage.Current[WalletConnect.SessionKey]));
    }

    [Fact]
    public void No_answer_to_a_game_that_was_killed_is_taken_for_one_to_the_next()
    {
        Fill();
        Send("0.5");
        var (session, accounts) = game.world.Run(static () => (ProtectedStorage.Current[WalletConnect.SessionKey], Store.Accounts));
        using var killed = Kill();
        game.world.Run(() => (ProtectedStorage.Current[WalletConnect.SessionKey], Store.Accounts) = (session, accounts));
        Fill();
        Send("1");
        Assert.Contains("0.5 ETH", Answer(false));
        Assert.Contains("1 ETH", Answer(true));
        Assert.Equal("1", NextTransfer());
    }

    [Fact]
    public void Nobody_is_asked_what_a_game_before_the_last_one_wanted()
    {
        Send("0.5");
        Send("1");
        using var killed = Kill();
        Enter(WalletScenes.Connect);
        Until(static () => WalletConnect.Instance is { ReadyForUserPrompt: true });
        var link = game.world.Run(static () => WalletConnect.Instance!.URI!);
        wallet.world.Run(() => Links.Current.Arrive(link));
        Until(() => App!.Question is { } asked && !asked.Contains("0.5 ETH"));
        Assert.Contains("Brightfall", App!.Question);
    }

    [Fact]
    public void A_message_that_is_too_long_for_the_wallet_keeps_no_other_from_it()
    {
        Assert.Throws<ChainException>(() => game.Wait(static () => WalletConnect.ActiveSession!.Request("personal_sign", new string('a', 20_000))));
        game.world.Run(static () => DemoActions.Instance!.OnClickPersonalSign());
        Answer(true);
    }

    /// <summary>The bridge knows who speaks with whom, and not the key.</summary>
    [Fact]
    public void Whoever_carries_a_message_cannot_change_it()
    {
        var link = WalletLink.New(game.world.Run(static () => WalletLink.OwnBridge));
        using var bridge = new ClientWebSocket();
        bridge.Options.RemoteCertificateValidationCallback = game.world.Run(static () => WebConnections.Current).Trusts;
        var heard = new List<string>();
        using WalletLine sender = new(link), reader = new(link) { Answer = Hear };
        game.Wait(async () =>
        {
            await Task.WhenAll(sender.Open(), reader.Open(), bridge.ConnectAsync(new(link.Bridge), default));
            await Say("sub", "bridge", "");
            _ = sender.AskAt("bridge", "hello");
            var buffer = new byte[4096];
            var frame = JsonNode.Parse(buffer.AsSpan(0, (await bridge.ReceiveAsync(buffer, default)).Count))!;
            var message = JsonNode.Parse($"{frame["payload"]}")!;
            var start = $"{message["iv"]}";
            message["iv"] = start[..^1] + (start[^1] == '0' ? '1' : '0');
            await Say("pub", reader.Id, message.ToJsonString());
            await Say("pub", reader.Id, $"{frame["payload"]}");
        });
        Until(() => heard.Count > 0);
        Assert.Single(heard);

        Task Say(string type, string topic, string payload) => bridge.SendAsync(
            JsonSerializer.SerializeToUtf8Bytes(new { topic, type, payload, silent = true }), WebSocketMessageType.Text, true, default);

        Task<JsonNode?> Hear(string method, JsonArray given)
        {
            heard.Add(method);
            return Task.FromResult<JsonNode?>(null);
        }
    }
}
