using Microsoft.AspNetCore.Mvc;

namespace Backend.Players;

/// <summary>Where a player stands: what the game asks for most.</summary>
sealed class GameState(BackendDb db, GameTables tables, TimeProvider time)
{
    public static void Map(IEndpointRouteBuilder players, IEndpointRouteBuilder matchServers)
    {
        var own = players.MapGroup("api/services/app/UserGameStateClient");
        own.MapGet("GetUserGameState", async (PlayerId me, GameState states, RightTime clocks) =>
        {
            await clocks.Restore(me);
            return await states.Of(me);
        });
        own.MapGet("GetUserGameStateById", async (long userId, BackendDb db) => Summary(await db.Player(userId)));
        own.MapGet("GetTowersByUser", async (PlayerId me, BackendDb db, GameTables tables) =>
            tables.TowersAt((await db.Player(me)).Level));
        own.MapGet("GetUserCrownCount", async (PlayerId me, long? userId, BackendDb db) =>
            new GetUserCrownCountOutput { CrownCount = (await (userId is { } other ? db.Player(other) : db.Player(me))).Crowns });
        own.MapPost("NotificationSettingUpdate", async (
            PlayerId me, NotificationSettingUpdateInput input, BackendDb db) =>
        {
            var player = await db.Player(me);
            player.AllowsTracking = input.IsAttAccept ?? player.AllowsTracking;
            player.AllowsNotifications = input.IsNotificationAccept ?? player.AllowsNotifications;
            return new ServiceResultMessageDto { Message = "Saved" };
        });

        var any = matchServers.MapGroup("api/services/app/UserGameState");
        any.MapGet("GetUserGameStateById", (long userId, GameState states) => states.Of(userId));
        any.MapGet("GetTowersByUser", async (long userId, BackendDb db, GameTables tables) =>
            tables.TowersAt((await db.Player(userId)).Level));
        any.MapGet("GetUserMatchToken", async (long userId, BackendDb db) =>
            new GetUserMatchTokenOutput { MatchToken = (await db.Player(userId)).MatchToken });
        any.MapGet("GetUserNameById", ([FromQuery(Name = "trophyId")] int profile, GameTables tables) =>
            tables.BotNames[Random.Shared.Next(tables.BotNames.Count)]); // one profile serves many matches
    }

    public async Task<UserGameStateDto> Of(long id) =>
        await Of(await db.Players.AsNoTracking().FirstOrDefaultAsync(player => player.Id == id)
            ?? throw new Refusal(ErrorCode.UnknownPlayer));

    public async Task<UserGameStateDto> Of(Player player)
    {
        var now = time.GetUtcNow().UtcDateTime;
        var slots = new ChestSlot?[ChestSlots.Count + 1];
        await foreach (var chest in db.Chests.Where(chest => chest.PlayerId == player.Id && chest.Slot != null)
            .AsAsyncEnumerable())
            if (chest.Slot is { } slot) slots[slot] = ChestSlots.Describe(chest, tables, now);
        return new()
        {
            UserId = player.Id,
            Name = player.Name,
            IsInitial = player.MatchesPlayed == 0,
            MatchToken = player.MatchToken,
            Decks = [.. player.Decks.Select((deck, index) => new UserDeck
            {
                DeckId = index + 1, Name = deck.Name, IsActive = index + 1 == player.ActiveDeck, CardIds = [.. deck.Cards],
            })],
            Perks = [.. tables.Levels.Rows.Take(player.Level).SelectMany(level => level.Perks).Select(perk => new Perk
            {
                Id = LevelTable.PerkId(perk),
            })],
            CrownCount = player.Crowns,
            LevelPoint = player.Level,
            TrophyScore = player.Trophies,
            HighestScore = player.HighestTrophies,
            Experience = player.Experience,
            ArenaType = tables.ArenaAt(player.HighestTrophies).Type,
            ChestSlot1 = slots[1],
            ChestSlot2 = slots[2],
            ChestSlot3 = slots[3],
            ChestSlot4 = slots[4],
            CurrentTutorial = (TutorialTypes)player.Tutorial,
            SkillModifierRange = player.BotSkill,
            HowManyTimeChestOpened = player.ChestsOpened,
            TotalMatch = player.MatchesPlayed,
            TotalMatchStart = player.MatchesStarted,
            TotalPlayerWin = player.WinsAgainstPlayers,
            TotalBotWin = player.WinsAgainstBots,
            ThreeStarWinCount = player.ThreeCrownWins,
        };
    }

    static UserGameStateClientDto Summary(Player player) => new()
    {
        UserId = player.Id,
        Name = player.Name,
        CrownCount = player.Crowns,
        LevelPoint = player.Level,
        TrophyScore = player.Trophies,
        HighestScore = player.HighestTrophies,
        Experience = player.Experience,
    };
}
