using Engine.Tests.Interface;
using Game.Wallet;

namespace Game.Tests.Wallet;

public class WalletTests : InterfaceWorld
{
    const string Friend = "0x52908400098527886E0F7030069857D2E4169EE7";

    public WalletTests() => world.Run(() => GameProgram.Define(world));

    [Theory]
    [InlineData("0.5", "500000000000000000")]
    [InlineData("0,5", "500000000000000000")]
    [InlineData(" 12 ", "12000000000000000000")]
    [InlineData("0.000000000000000001", "1")]
    [InlineData("1,234.5", null)] // thousands set apart: once it was 1, once 1234
    [InlineData("1.", null)]
    [InlineData("-1", null)]
    [InlineData("1e3", null)]
    [InlineData("0.0000000000000000001", null)]
    public void An_amount_is_read_as_it_was_meant_or_not_at_all(string text, string? wei) =>
        Assert.Equal(wei, Coins.Parse(text)?.ToString());

    [Theory]
    [InlineData("1234567", "1234567")]
    [InlineData("0.74995800", "0.74995")]
    [InlineData("0", "0")]
    public void A_label_cuts_decimals_and_never_coins(string coins, string shown) =>
        Assert.Equal(shown, Coins.Short(Coins.Parse(coins)!.Value));

    [Theory]
    [InlineData(Friend, true)]
    [InlineData("0x52908400098527886e0f7030069857d2e4169ee7", true)]
    [InlineData("0x52908400098527886E0F7030069857D2E4169Ee7", false)] // a letter has slipped
    [InlineData("0x5290840009852788", false)]
    public void An_address_with_a_slip_is_none(string address, bool isOne) => Assert.Equal(isOne, Coins.IsAddress(address));

    [Fact]
    public void A_link_carries_bridge_and_key_and_its_name_neither()
    {
        var link = WalletLink.New("wss://localhost:5000/bridge");
        var read = WalletLink.Read(link.ToString())!;
        Assert.Equal((link.Topic, link.Bridge, Convert.ToHexString(link.Key)), (read.Topic, read.Bridge, Convert.ToHexString(read.Key)));
        Assert.DoesNotContain("key", link.Name);
        Assert.Null(WalletLink.Read(link.Name));
    }

    [Fact]
    public void A_prepared_transfer_is_handed_out_once_and_only_within_its_minute() => world.Run(() =>
    {
        WalletHandover.Prepare(Friend, "0.5");
        Assert.Equal(new(Friend, "0.5", 5), WalletHandover.TakeTransfer());
        Assert.Null(WalletHandover.TakeTransfer());

        WalletHandover.Prepare(Friend, "0.5");
        world.Advance(61);
        Assert.Null(WalletHandover.TakeTransfer());
    });

    [Fact]
    public void Who_signs_out_leaves_no_transfer_and_no_key_behind() => world.Run(() =>
    {
        var store = WalletSessionInfo.Instance;
        (store.Connected, store.ConnectionType, store.Accounts, store.PrivateKey, store.ChainID) =
            (true, WalletSessionInfo.WalletConnectionType.Selvin, [Friend], "c0ffee", "5");
        store.SaveData();
        Assert.Equal("", Preferences.Current.GetString("Wallet_privateKey"));
        Assert.Equal("c0ffee", ProtectedStorage.Current["Wallet_privateKey"]);
        WalletHandover.Prepare(Friend, "0.5");

        store.ClearSavedDatas();
        Assert.False(WalletHandover.HasTransfer);
        Assert.Null(ProtectedStorage.Current["Wallet_privateKey"]);
        store.LoadData();
        Assert.False(store.Connected);
    });
}
