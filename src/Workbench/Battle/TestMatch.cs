using Engine.Network;
using GameCore.Multiplayer;
using GameData;
using VelnorHttpService;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace Workbench.Battle;

/// <summary>A match on a server that nobody has to find: whoever opens it says who plays.</summary>
public static class TestMatch
{
    /// <summary>Brings the server to the battlefield. Its record stays in memory.</summary>
    public static void Open(GameMode mode, IMatchHistory history, Action<GameTables> join)
    {
        var world = World.Current;
        GameProgram.Define(world);
        GameModeManager.CurrentGameMode = mode;
        MatchHistory.Service = history;
        Network.Current.StartServer();
        var tables = GameTables.Of(world.Options.AssetFolder);
        AllCardsList.Instance = AllCardsList.Of(tables);
        join(tables);
        world.Scenes.Load(BattleScene.Name);
    }

    /// <summary>A player who has towers and all cards at one level, but for those whose level is told.</summary>
    public static void Join(int team, GameTables tables, int level, string name = "", List<Card>? deck = null,
        Func<string, int>? levelOf = null)
    {
        var players = ServerPlayerManager.Instance!;
        players.playerInfos.Add(new() { Id = team, UserID = team, Name = name, TeamState = new() });
        players.serverUserInfos.Add(new()
        {
            ConnectionId = team, UserId = team, UserMatchToken = $"token {team}",
            Deck = deck?.ConvertAll(static card => card.backendID) ?? [],
            Inventory = new()
            {
                CardInventoryDto = [.. tables.Cards.Select(card => new InventoryDto { CardId = card.Id, Level = levelOf?.Invoke(card.Name) ?? level })],
                TowerDtos = [.. tables.Towers.Select(tower => tower.ToDto(level))],
            },
        });
    }
}
