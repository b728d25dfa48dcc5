using GameCore.Bots;
using GameCore.Tutorial;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameCore.Multiplayer;

/// <summary>
/// A match against the game itself. This process is server and client at once; all that happens takes the same way as
/// between two players.
/// </summary>
public sealed class PracticeMatch : GlobalEventListener
{
    /// <summary>What a player who has chosen nothing yet fights with.</summary>
    static readonly string[] starterDeck =
        ["Knight", "Barbarians", "BazookaTroop", "Wasp", "CruiserTank", "BigFist", "Ozuren", "ToxicTurret"];

    sealed class State
    {
        public PracticeMatch? Running;
    }

    /// <summary>Introduces the players, and brings them to the battlefield.</summary>
    /// <param name="isSecond">The player defends the far side, and sees the field from there.</param>
    public static void Start(string name, int trophies, GameMode mode = GameMode.Clash, bool isSecond = false)
    {
        if (IsRunning) return; // a second tap
        TutorialManager.IsTutorialActive = false;
        var (world, tables) = (World.Current, GameTables.Current);
        var players = Prepare(mode, starterDeck, trophies);
        players.BotOpponentPlayer = ProfileSystem.ProfileManager.Instance.UserGameStateDto;
        var (level, id) = ProfileSystem.ProfileManager.Instance.MyProfileInfo is { } known ? (known.Level, known.UserID) : (1, 0);
        var me = new PlayerInfo { Level = level, UserID = id, Id = Architecture.SinglePlayerID, IsMe = true, Name = name, CurrentTrophies = trophies };
        var opponent = new PlayerInfo
        {
            Id = ServerPlayerManager.PracticeDummyConnectionId, IsBot = true, Name = world.Random.Pick(tables.BotNames),
            Level = ServerPlayerManager.LevelNear(level),
            CurrentTrophies = players.CurrentBotProfile?.GetRandomTrophy(trophies) ?? trophies, TeamState = new(),
        };
        Join(me, ClientPlayerManager.Deck, tables, players.CurrentBotProfile?.BotTowerAndBaseLevel ?? 1);
        players.playerInfos.Insert(isSecond ? 0 : 1, opponent);
        Open((int)tables.ArenaAt(trophies).Type);
    }

    /// <summary>A lesson for newcomers. They have the cards that everybody begins with.</summary>
    public static void StartTutorial(string map)
    {
        if (IsRunning) return;
        Prepare(GameMode.Clash, GameTables.Current.NewPlayer.Deck, trophies: 0).SetupTutorial();
        Open(Math.Max(0, Array.FindIndex([.. MapDatabase.Instance.allMaps], data => data.mapName == map)));
    }

    /// <summary>From the tap that begins it until the player is back in the menu.</summary>
    public static bool IsRunning => World.Current.Slot<State>().Running.Exists();
    static ServerPlayerManager Prepare(GameMode mode, IReadOnlyList<string> deck, int trophies)
    {
        GameModeManager.CurrentGameMode = mode;
        Network.Current.StartSinglePlayer();
        var cards = (AllCardsList.Instance ??= CardsList.Instance.AllCardsList).AllCards;
        ClientPlayerManager.Deck = cards.FindAll(card => deck.Contains(card.Name));
        var players = ServerPlayerManager.Instance!;
        players.CurrentBotProfile = BotSettings.Instance.GetSuitableBotProfileByTrophy(trophies);
        return players;
    }

    static void Open(int map)
    {
        ClientPlayerManager.PlayerInfos = [.. ServerPlayerManager.Instance!.playerInfos];
        ClientMatchManager.SessionMap = ServerMatchManager.SessionMap = map;
        var (world, match) = (World.Current, new PracticeMatch());
        world.Slot<State>().Running = match;
        world.Spawn(new SceneObject("PracticeMatch") { match }).KeepAcrossScenes();
        Network.Current.LoadScene(VersusScreen.Name).Completed += static _ =>
        {
            MatchmakingAnimations.ShowVersus();
            Network.Current.LoadScene(BattleScene.Name);
        };
    }

    /// <summary>The player is as strong as the bot.</summary>
    static void Join(PlayerInfo player, IReadOnlyList<Card> deck, GameTables tables, int level)
    {
        player.TeamState = new();
        var players = ServerPlayerManager.Instance!;
        players.playerInfos.Add(player);
        players.serverUserInfos.Add(new()
        {
            ConnectionId = player.Id,
            Deck = [.. deck.Select(card => card.backendID)],
            Inventory = new()
            {
                CardInventoryDto = [.. tables.Cards.Select(card => new InventoryDto { CardId = card.Id, Level = level })],
                TowerDtos = [.. tables.Towers.Select(tower => tower.ToDto(level))],
            },
        });
    }

    protected override void OnStart() => StartRoutine(Begin());

    /// <summary>Keeps to the steps that a match server takes when both players are there.</summary>
    IEnumerator<Wait> Begin()
    {
        yield return Wait.Until(static () =>
            ClientMatchManager.InstanceExists && SceneSetupManager.CurrentInstance.SetupCompleted);
        yield return Wait.While(static () => MatchmakingAnimations.Instance is { IsOpen: false });
        GameReadyEvent.Create().Send();
        yield return Wait.RealSeconds(1);
        ServerMatchManager.Instance.StartGame(GameStartType.MainRound);
    }

    /// <summary>The player has left: nothing of the server's half stays behind.</summary>
    protected override void OnShutdownBegin(List<Action<string>> whenDone)
    {
        ServerEnergyController.EnergyGainSpeedMultiplier = 1;
        if (ServerPlayerManager.Instance is { } players)
        {
            players.ClearPlayerInfos();
            players.serverUserInfos.Clear();
        }
        Self.Destroy();
    }
}
