using System.Text.Json.Nodes;
using Game.Wallet;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

/// <summary>For makers: what else a connected wallet can be asked, with a button for each.</summary>
public sealed partial class DemoActions
{
    internal SceneObject MakersButtons()
    {
        (string Name, Func<Task> Do)[] all =
        [
            ("Sign transfer", OnClickSignTransaction), ("Send coins", OnClickSendTransaction2), ("Sign data", OnClickSignTypedData),
            ("Switch chain", OnClickSwitchChain), ("Disconnect", OnClickDisconnect), ("Reconnect", OnClickDisconnectAndConnect),
        ];
        return Grid(3, new(328, 88), new(12, 12), [.. all.Select(static one => Button(one.Name, Looks.Violet, () => Try(one.Do), 26))]);
    }

    static async Task Try(Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (ChainException error)
        {
            Log.Error(error.Message);
            Notice.Show(error.Message, "sign_cross");
        }
    }

    /// <summary>To whom the last transfer went, or else back to the player himself.</summary>
    static string Recipient => WalletHandover.Sample.Recipient is { Length: > 0 } known ? known : Store.Accounts[0];

    /// <summary>The numbers are decimal here, as some programs write them.</summary>
    public async Task OnClickSignTransaction()
    {
        var signed = await Ask("eth_signTransaction", new JsonObject
        {
            ["from"] = Store.Accounts[0], ["to"] = Recipient, ["data"] = "0x", ["gas"] = "21000", ["gasPrice"] = "5000000000", ["nonce"] = "0",
            ["value"] = "100000000000000000", ["chainId"] = WalletHandover.TransferChain,
        });
        Store.TransactionSignID = signed;
        World.Logger.Info(signed.Length == 0 ? "Transaction signing failed." : "Transaction signed!");
        Show("TRANSACTION SIGN ID: ", signed);
    }

    public async Task OnClickSendTransaction2()
    {
        var sent = await Ask("eth_sendTransaction", new JsonObject
        {
            ["from"] = Session.Accounts[0], ["to"] = Recipient, ["data"] = "0x", ["gas"] = "21000", ["chainId"] = WalletHandover.TransferChain,
            ["value"] = ChainClient.Hex(Coins.Parse(WalletHandover.Sample.Coins) ?? 0),
        });
        Store.TransactionID = sent;
        Report(sent);
        Show("TRANSACTION SEND ID: ", sent);
    }

    public async Task OnClickSignTypedData() => Show("Typed Data Signature: ",
        Store.TypedDataSignID = await Ask("eth_signTypedData", Session.Accounts[0], TypedData.Sample(WalletHandover.TransferChain)));

    void Show(string what, string result)
    {
        World.Logger.Info(what + result);
        Notice.Show(Coins.Cut(result));
    }
}
