using System.Security.Cryptography;
using Engine.Interface;
using Nethereum.Hex.HexConvertors.Extensions;
using Nethereum.Signer;
using Nethereum.Signer.EIP712;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Game.Wallet;

/// <summary>
/// The wallet inside the game: a key of the player's own, in protected storage, and a window that asks before it does
/// anything with it. The key stays when the player signs out: it would take his belongings along.
/// </summary>
sealed class EmbeddedWallet : Scenelet
{
    const string Key = "Lumora_key", IsConnectedKey = "Lumora_connected";

    public sealed record Network(int ChainId, string Endpoint);
    public sealed record Session(string Address, IReadOnlyList<Network> Networks);
    public sealed record Details(int ChainId, string? Error, bool Connected, Session? Session);

    readonly Text title = Heading(""), words = Body("");
    readonly SceneObject window;
    TaskCompletionSource<bool>? asked;

    public EmbeddedWallet()
    {
        words.Align = TextAlign.Center;
        window = Widgets.Popup("LumoraWindow", new(900, 900), () => Close(false),
            Picture("pictures/treasure/gem").Sized(260, 260), title, WalletLook.Reading(words).Sized(760, 250),
            Button("Wallet.Yes", Looks.Sun, () => Close(true)).Named("Lumora.Yes").Sized(620, 150)).Hidden();
        Layer("Lumora", this, window);
    }

    public event Action? WindowOpened, WindowClosed;

    public static bool IsConnected => Preferences.Current.GetInt(IsConnectedKey) == 1;

    public async Task<Details> Connect(string appName)
    {
        var isNew = ProtectedStorage.Current[Key] is null;
        if (!await Ask(isNew ? "Lumora.New" : "Lumora.Back", new LocalizedText(isNew ? "Lumora.NewWhy" : "Lumora.BackWhy") { ["APP"] = appName }.Value))
            return new(0, "The player has closed the window.", false, null);
        var session = await GetSession();
        Preferences.Current.Set(IsConnectedKey, 1);
        return new(session.Networks[0].ChainId, null, true, session);
    }

    public async Task<Session> GetSession() =>
        new(await GetAddress(), [new(137, WalletSessionInfo.EndpointOf(WalletSessionInfo.Networks.polygon))]);

    public async Task<string> GetAddress()
    {
        var key = Secret();
        return await Task.Run(() => new EthECKey(key).GetPublicAddress());
    }

    static string Secret() => ProtectedStorage.Current[Key] ??= RandomNumberGenerator.GetBytes(32).ToHex();

    public static void Disconnect() => Preferences.Current.Set(IsConnectedKey, 0);

    // ---- Signing ----

    public Task<string> Sign(string text) => Sign(text, key => new EthereumMessageSigner().EncodeUTF8AndSign(text, key));

    public Task<string> SignTyped(string data) => Sign(data, key => new Eip712TypedDataSigner().SignTypedDataV4(TypedData.Complete(data), key));

    async Task<string> Sign(string shown, Func<EthECKey, string> sign)
    {
        if (!await Ask("Lumora.Sign", shown)) throw new ChainException("The player has refused to sign.");
        var key = Secret();
        return await Task.Run(() => sign(new(key)));
    }

    // ---- The window ----

    async Task<bool> Ask(string heading, string text)
    {
        Close(false);
        (title.Localized, words.Value) = (new(heading), text);
        var mine = asked = new();
        window.Active = true;
        WindowOpened?.Invoke();
        return await mine.Task;
    }

    public async void OpenWindow() => await Ask("Lumora.Wallet", await GetAddress());

    public void CloseWindow() => Close(false);

    void Close(bool agrees)
    {
        if (asked is not { } waiting) return;
        (asked, window.Active) = (null, false);
        waiting.SetResult(agrees);
        WindowClosed?.Invoke();
    }

    protected override void OnDestroyed() => asked?.TrySetResult(false);
}
