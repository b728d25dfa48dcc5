using GameArchitecture;
using GameCore.Bots;
using GameCore.UI;
using GameData;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameCore.Multiplayer;

/// <summary>
/// A match against the game itself. This process is server and client at once; all that happens takes the same way as
/// between two players.
/// </summary>
public sealed class PracticeMatch : Scenelet
{
    const double CountSeconds = 0.6;

    /// <summary>What a player who has chosen nothing yet fights with.</summary>
    static readonly string[] starterDeck =
        ["Knight", "Barbarians", "BazookaTroop", "Wasp", "CruiserTank", "BigFist", "Ozuren", "ToxicTurret"];

    static readonly string[] names = ["Okan", "Lena", "Tomo", "Priya", "Jonas", "Ayla", "Mateus", "Noor"];

    sealed class State
    {
        public PracticeMatch? Running;
    }

    /// <summary>Introduces the players, and brings them to the battlefield.</summary>
    public static void Start(string name, int trophies)
    {
        var world = World.Current;
        if (world.Slot<State>().Running.Exists()) return; // a second tap
        Network.Current.Entities.Templates = new AddressableZarnPrefabPool();
        Network.Current.StartSinglePlayer(new() { Schema = BattleSchema.Table });
        var tables = GameTables.Of(world.Options.AssetFolder);
        var cards = (AllCardsList.Instance ??= AllCardsList.Of(tables)).AllCards;
        ClientPlayerManager.Deck = cards.FindAll(card => starterDeck.Contains(card.Name));
        var players = ServerPlayerManager.Instance!;
        players.BotOpponentPlayer = UserCardManager.Instance?.GameState;
        players.CurrentBotProfile = BotSettings.Instance.GetSuitableBotProfileByTrophy(trophies);
        var me = new PlayerInfo { Id = Architecture.SinglePlayerID, IsMe = true, Name = name, CurrentTrophies = trophies };
        var opponent = new PlayerInfo
        {
            Id = ServerPlayerManager.PracticeDummyConnectionId, IsBot = true, Name = world.Random.Pick(names),
            CurrentTrophies = players.CurrentBotProfile?.GetRandomTrophy() ?? trophies, TeamState = new(),
        };
        Join(me, ClientPlayerManager.Deck, tables);
        players.playerInfos.Add(opponent);
        ClientPlayerManager.PlayerInfos = [.. players.playerInfos];

        var match = new PracticeMatch();
        world.Slot<State>().Running = match;
        world.Spawn(new SceneObject("PracticeMatch") { match }).KeepAcrossScenes();
        world.Scenes.Load(VersusScreen.Name);
    }

    static void Join(PlayerInfo player, IReadOnlyList<Card> deck, GameTables tables)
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
                CardInventoryDto = [.. tables.Cards.Select(card => new InventoryDto { CardId = card.Id, Level = 1 })],
                TowerDtos = [.. tables.Towers.Select(tower => tower.ToDto(1))],
            },
        });
    }

    protected override void OnStart() => StartRoutine(Begin());

    IEnumerator<Wait> Begin()
    {
        yield return Wait.Until(static () =>
            ClientMatchManager.InstanceExists && SceneSetupManager.CurrentInstance.SetupCompleted);
        yield return Wait.RealSeconds(0.4);
        for (var count = 3; count > 0; count--)
        {
            ClientMatchManager.Instance!.ShowCountdownNumber(count);
            yield return Wait.RealSeconds(CountSeconds);
        }
        ClientMatchManager.Instance!.ShowRoundStatusMessage("Battle.Go");
        BattleSounds.Play("battle_begin");
        ServerMatchManager.Instance.StartGame(GameStartType.MainRound);
    }

    /// <summary>Ends the match, whatever its state, and goes back to the menu.</summary>
    public static void Leave()
    {
        var world = World.Current;
        if (world.Slot<State>().Running.OrNone() is { } match) match.Self.Destroy();
        Network.Current.ShutdownNow();
        ServerEnergyController.EnergyGainSpeedMultiplier = 1;
        if (ServerPlayerManager.Instance is { } players)
        {
            players.ClearPlayerInfos();
            players.serverUserInfos.Clear();
        }
        world.Scenes.Load(GeneralSettings.Instance.MainSceneName);
    }
}
