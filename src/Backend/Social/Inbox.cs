/*
 * Serves a player's letters under "inbox": paging through them, marking one read or deleted, and
 * claiming its reward. A handler that is given a letter's id gets it from Letters.Find, which
 * refuses letters of other players, and changes the tracked entity. Nothing here calls
 * SaveChanges, so the handlers must run inside something that does, as Changes.Make does.
 */
namespace Backend.Social;

/// <summary>Messages to a player, some with a reward.</summary>
static class Inbox
{
    public static void Map(IEndpointRouteBuilder players)
    {
        var inbox = players.MapGroup("inbox");
        inbox.MapGet("get", (PlayerId me, BackendDb db, GameTables tables, int maxResultCount = 50, int skipCount = 0) =>
            Letters.Page(me, db, maxResultCount, skipCount, letter => Describe(letter, tables)));
        inbox.MapPost("readMessage", (PlayerId me, InboxMessageInput input, BackendDb db, GameTables tables) =>
            Change(me, input, db, tables, letter => letter.IsRead = true));
        // Deleting only sets a flag: Letters.Page then leaves the letter out, while Letters.Find
        // still returns it, so a repeated request succeeds.
        inbox.MapPost("messageDelete", (PlayerId me, InboxMessageInput input, BackendDb db, GameTables tables) =>
            Change(me, input, db, tables, letter => letter.IsDeleted = true));
        inbox.MapPost("getReward", async (
            PlayerId me, InboxMessageInput input, BackendDb db, GameTables tables, Deeds deeds) =>
        {
            var letter = await Letters.Find(me, input.messageId, db);
            if (letter.Reward is not { } reward) throw new Refusal(ErrorCode.Unknown);
            // Notifications names a letter's deed the same way, so a claim by either route is the
            // same deed; the two names must stay equal.
            var got = await deeds.Once(await db.Player(me), $"letter/{letter.Id}", deed => deed.Give(reward));
            letter.IsRead = letter.IsClaimed = true;
            var promised = tables.Item(reward, "", ArenaType.Arena1);
            return new ClaimRewardOutputDto
            {
                amount = (int)promised.Amount, itemType = promised.Type,
                rewardItems = [.. got.Select(tables.Travelling)],
            };
        });
    }

    static async Task<InboxDto> Change(
        PlayerId me, InboxMessageInput input, BackendDb db, GameTables tables, Action<Letter> change)
    {
        var letter = await Letters.Find(me, input.messageId, db);
        change(letter);
        return Describe(letter, tables);
    }

    static InboxDto Describe(Letter letter, GameTables tables)
    {
        // Without a reward this stays null, and amount, itemId and itemType become null with it.
        var reward = letter.Reward is null ? null : tables.Item(letter.Reward, $"letter/{letter.Id}", ArenaType.Arena1);
        return new()
        {
            id = letter.Id.ToString(),
            userId = letter.PlayerId,
            title = letter.Title,
            description = letter.Text,
            amount = (int?)reward?.Amount,
            itemId = reward?.ItemId?.ToString(),
            itemType = reward?.Type,
            createdDate = letter.CreatedAt,
            isRead = letter.IsRead,
            isClaim = letter.IsClaimed,
        };
    }
}
