using System.Net.WebSockets;
using System.Text.Json;
using System.Text.Json.Nodes;
using _Utilities;
using Game.Wallet;

/// <summary>
/// The connection to a wallet program of the player's own, by a link that he hands to it. One session at a time; it is
/// kept over pauses and scenes. It asks for scenes without knowing how they are loaded.
/// </summary>
public sealed partial class WalletConnect : Scenelet
{
    /// <summary>In protected storage: the session's link opens everything that is said.</summary>
    public const string SessionKey = "__WALLETCONNECT_SESSION__";

    const double SecondsBetweenTries = 2, SecondsToAnswer = 300;

    sealed class State
    {
        public Action? MainScene, WalletScene;
        public WalletConnect? Instance;

        /// <summary>Was left while the wallet still owed an answer: coins may go yet.</summary>
        public WalletSession? Left;
    }

    /// <summary>What stays of a session when the line is closed.</summary>
    sealed record Saved(string Link, string Id, string Peer, List<string> Accounts, int ChainId, int NetworkId, WalletSessionInfo.ClientMeta Wallet,
        long LastId);

    static State Shared => World.Current.Slot<State>();

    public static Action? MainSceneLoaderCallback
    {
        get => Shared.MainScene;
        set => Shared.MainScene = value;
    }

    public static Action? WalletSceneLoaderCallback
    {
        get => Shared.WalletScene;
        set => Shared.WalletScene = value;
    }

    public static WalletConnect? Instance => Shared.Instance.OrNone();
    public static WalletSession? ActiveSession => Instance?.Session;

    public bool autoSaveAndResume = true, connectOnAwake, connectOnStart = true, createNewSessionOnSessionDisconnect = true;
    public int connectSessionRetryCount = 3, chainId = 1;
    public string? customBridgeUrl;
    public WalletSessionInfo.ClientMeta AppData = new("Card battles", "https://localhost", [], "Brightfall");
    public SceneObject SelectionTab = null!, DemoActionsPanel = null!, Steps = null!;

    public event Action? ConnectionStarted, ConnectedEvent, DisconnectedEvent, ConnectionFailedEvent;
    public event Action<WalletSession>? ConnectedEventSession, NewSessionConnected, ResumedSessionConnected;

    WalletLink? link;
    TaskCompletionSource again = new();
    bool isGiven, isLeaving, isUnreachable;

    /// <summary>The wallet has agreed; none before.</summary>
    public WalletSession? Session { get; private set; }

    /// <summary>The link may be handed to a wallet now.</summary>
    public bool ReadyForUserPrompt { get; private set; }

    protected override async void OnCreated()
    {
        if (Instance is not null)
        {
            Self.Destroy();
            return;
        }
        Shared.Instance = this;
        if (connectOnAwake) await Connect();
    }

    protected override async void OnStart()
    {
        if (Instance != this) return;
        SetSelectionTabWallets();
        if (connectOnStart && !connectOnAwake) await Connect();
    }

    // ---- The session ----

    /// <summary>Takes the last session up again, or waits for a wallet to agree to a new one; for as long as the scene is there.</summary>
    public async Task<WalletSession?> Connect()
    {
        _ = SetupDefaultWallet();
        for (var attempt = 1; !isLeaving && !IsDestroyed; attempt++)
        {
            try
            {
                if (await Resume() is { } resumed) return Begin(resumed, isNew: false);
                if (await Request() is { } agreed) return Begin(agreed, isNew: true);
                World.Logger.Info("Timeout Reached, Regenerating Session");
                attempt = 0;
                continue;
            }
            catch (Exception error) when (error is ChainException or IOException or WebSocketException or OperationCanceledException or UriFormatException)
            {
                if (IsDestroyed || isLeaving) return null;
                var isRefusal = error is ChainException { Code: not ChainException.NoAnswer };
                if (isRefusal) Notice.Show("Wallet.Refused", "sign_cross");
                if (attempt < connectSessionRetryCount) continue;
                World.Logger.Error($"Failed to request session connection after {attempt} times.");
                if (!isRefusal) TellUnreachable();
                ConnectionFailedEvent?.Invoke();
                attempt = 0;
            }
            await World.Scheduler.Delay(SecondsBetweenTries, realTime: true);
        }
        return null;
    }

    /// <summary>Once, while the tries go on. Who waits for another link waits no longer.</summary>
    void TellUnreachable()
    {
        if (!isUnreachable) Notice.Show("Wallet.NoChain", "sign_offline");
        (isUnreachable, isGiven, ReadyForUserPrompt) = (true, false, false);
    }

    string Bridge => string.IsNullOrWhiteSpace(customBridgeUrl) ? WalletLink.OwnBridge : customBridgeUrl;

    async Task<WalletSession?> Resume()
    {
        if (ProtectedStorage.Current[SessionKey] is not { } text) return null;
        if (Shared.Left is { } left)
        {
            (Shared.Left, link) = (null, left.Link);
            return left;
        }
        try
        {
            if (JsonSerializer.Deserialize<Saved>(text) is not { } saved || WalletLink.Read(saved.Link)?.Now is not { } known) return null;
            link = known;
            // A game that was killed has asked more than it could note: no new question may pass for one of those.
            var line = new WalletLine(known, saved.Id, saved.LastId + 1000) { Peer = saved.Peer };
            var session = new WalletSession(line, known, saved.Accounts, saved.ChainId, saved.NetworkId, saved.Wallet);
            await line.Open();
            return session;
        }
        catch (JsonException)
        {
            CLearSession();
            return null;
        }
    }

    /// <summary>None when nobody has answered for a while, or another link is wanted.</summary>
    async Task<WalletSession?> Request()
    {
        ReadyForUserPrompt = false;
        World.Logger.Info("Waiting for Wallet connection");
        var (wanted, line) = (link = WalletLink.New(Bridge), default(WalletLine)!);
        line = new(wanted);
        var session = new WalletSession(line, wanted);
        await line.Open();
        ConnectionStarted?.Invoke();
        var answer = line.AskAt(wanted.Topic, "wc_sessionRequest", new JsonObject
        {
            ["peerId"] = line.Id, ["chainId"] = chainId,
            ["peerMeta"] = new JsonObject
            {
                ["name"] = AppData.Name, ["description"] = AppData.Description, ["url"] = AppData.URL, ["icons"] = new JsonArray(),
            },
        });
        (again, isGiven, isUnreachable, ReadyForUserPrompt) = (new(), false, false, true);
        if (await Task.WhenAny(answer, again.Task, World.Scheduler.Delay(SecondsToAnswer, realTime: true)) != answer)
        {
            line.Dispose();
            return null;
        }
        Screen.Current.CallForth(); // the wallet may stand before the game
        session.Agree(await answer as JsonObject ?? throw new ChainException("The wallet's answer can't be read."));
        return session;
    }

    WalletSession Begin(WalletSession session, bool isNew)
    {
        Session = session;
        session.OnSessionDisconnect += OnSessionDisconnect;
        session.Requesting += OpenMobileWallet;
        if (autoSaveAndResume) Save(session);
        if (isNew) NewSessionConnected?.Invoke(session);
        else ResumedSessionConnected?.Invoke(session);
        ConnectedEvent?.Invoke();
        ConnectedEventSession?.Invoke(session);
        SelectionTab.Active = false;
        DemoActionsPanel.Active = true;
        return session;
    }

    static void Save(WalletSession session) => ProtectedStorage.Current[SessionKey] = JsonSerializer.Serialize(new Saved(
        session.Link.ToString(), session.Line.Id, session.Line.Peer, session.Accounts, session.ChainId, session.NetworkId, session.Wallet,
        session.Line.LastId));

    void OnSessionDisconnect(WalletSession session)
    {
        if (Session != session) return;
        Session = null;
        DisconnectedEvent?.Invoke();
        if (autoSaveAndResume) CLearSession();
        if (createNewSessionOnSessionDisconnect && !isLeaving && !IsDestroyed) _ = Connect();
    }

    public async Task CloseSession(bool waitForNewSession)
    {
        if (Session is { } session) await session.Disconnect();
        if (waitForNewSession) await Connect();
    }

    public void CLearSession() => ProtectedStorage.Current[SessionKey] = null;

    /// <summary>Somebody else plays from now on: the wallet keeps its key, and is connected with him only when its owner agrees.</summary>
    public static void Forget()
    {
        Shared.Left?.HangUp();
        (Shared.Left, ProtectedStorage.Current[SessionKey]) = (null, null);
    }

    protected override void OnPause(bool paused)
    {
        if (paused) Close();
        else if (autoSaveAndResume && ProtectedStorage.Current[SessionKey] is not null && Session is null) _ = Connect();
    }

    protected override void OnQuit() => Close();

    protected override void OnDestroyed()
    {
        isLeaving = true;
        Close();
        if (ReferenceEquals(Shared.Instance, this)) Shared.Instance = null;
    }

    /// <summary>Hangs up, unless the wallet still owes an answer; the session itself goes on.</summary>
    void Close()
    {
        if (Session is not { } session) return;
        if (autoSaveAndResume) Save(session);
        Session = null;
        session.OnSessionDisconnect -= OnSessionDisconnect;
        session.Requesting -= OpenMobileWallet;
        if (session.Line.Waits) Shared.Left = session;
        else session.HangUp();
    }

    /// <summary>The scene's back button.</summary>
    public void GoBackToWalletScene()
    {
        isLeaving = true;
        if (!WalletSessionInfo.Instance.Connected)
        {
            WalletSceneLoaderCallback?.Invoke();
            return;
        }
        WalletHandover.Forget();
        MainSceneLoaderCallback?.Invoke();
    }

    // ---- Handing the link over ----

    /// <summary>
    /// Starts the wallet with the whole link: without bridge and key it could not answer. Each start has a link of its own,
    /// since whoever closes the wallet's window loses the question in it.
    /// </summary>
    public async Task OpenDeepLink()
    {
        if (isGiven)
        {
            again.TrySetResult();
            await AsyncHelper.WaitWhile(() => isGiven && Session is null && !isLeaving);
        }
        if (isLeaving || Session is not null) return;
        if (!ReadyForUserPrompt || link is null)
        {
            World.Logger.Error("The active session is not ready for a user prompt yet.");
            if (isUnreachable) Notice.Show("Wallet.NoChain", "sign_offline");
            return;
        }
        World.Logger.Info($"[WalletConnect] Opening URL: {link.Name}");
        isGiven = true;
        Links.Current.Open(link.ToString(), "wc");
    }

    /// <summary>The link for those who carry it over themselves, and for scripted players.</summary>
    public string? URI => link?.ToString();

    /// <summary>Brings the wallet to the front: it knows the session by its name.</summary>
    public void OpenMobileWallet()
    {
        if (link is not null) Links.Current.Open(link.Name, "wc");
    }

    public void OpenMobileWallet(SupportedWallet wallet)
    {
        SelectedWallet = wallet;
        OpenMobileWallet();
    }
}
