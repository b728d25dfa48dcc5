/*
 * Offers the same letters as the inbox in another shape, and stores a player's push token. GetAll
 * goes through Letters.Page; UpdateNotificationStatus finds one letter, applies up to three flags
 * in one request and answers with the flags as they then stand. Changes stay on tracked entities,
 * and saving is left to the surrounding code.
 */
using VelnorHttpService.Velnor.NotificationService.Dto;
using VelnorHttpService.Velnor.PushTokenService.Dto;

namespace Backend.Social;

/// <summary>The letters of the inbox, for readers who know them as notifications.</summary>
static class Notifications
{
    public static void Map(IEndpointRouteBuilder players)
    {
        var notifications = players.MapGroup("api/services/app/NotificationClient");
        notifications.MapGet("GetAll", (
            PlayerId me, BackendDb db, GameTables tables, int maxResultCount = 200, int skipCount = 0) =>
            Letters.Page(me, db, maxResultCount, skipCount, letter => Describe(letter, tables)));

        // Flags are only ever turned on.
        notifications.MapPost("UpdateNotificationStatus", async (
            PlayerId me, UpdateNotificationStatusInput input, BackendDb db, Deeds deeds) =>
        {
            var letter = await Letters.Find(me, input.id, db);
            letter.IsRead |= input.isRead == true;
            // A letter already claimed or without a reward is passed over without an error,
            // whereas the inbox route refuses one without a reward. The flag is set only after
            // Give returns, so a failure there leaves it unset.
            if (input.isClaimed == true && letter is { IsClaimed: false, Reward: { } reward })
            {
                await (await deeds.Begin(await db.Player(me), $"letter/{letter.Id}")).Give(reward);
                letter.IsClaimed = true;
            }
            letter.IsDeleted |= input.isDelete == true;
            return new UpdateNotificationStatusOutput
            {
                isRead = letter.IsRead,
                isClaimed = letter.IsClaimed,
                isDelete = letter.IsDeleted,
            };
        });

        players.MapPost("api/services/app/PushTokenClient/CreateOrUpdate", async (
            PlayerId me, PushTokenUpdateInput input, BackendDb db) =>
        {
            // The pattern also turns away null; lengths 1 to 512 pass.
            if (input.token is not { Length: > 0 and <= 512 } token) throw new Refusal(ErrorCode.BadRequest);
            // The assignment yields the token, so that is the response; a later token replaces the
            // earlier one.
            return (await db.Player(me)).PushToken = token;
        });
    }

    static NotificationDto Describe(Letter letter, GameTables tables)
    {
        // Null marks an announcement: the message type, IsClaimed and the Reward text below are
        // chosen by it.
        var reward = letter.Reward is null ? null : tables.Item(letter.Reward, $"letter/{letter.Id}", ArenaType.Arena1);
        return new()
        {
            Id = letter.Id.ToString(),
            MessageType = reward is null ? MessageType.Announcement : MessageType.Reward,
            Title = letter.Title,
            SubTitle = "",
            Description = letter.Text,
            From = "Brightfall",
            ImageUrl = "",
            IsRead = letter.IsRead,

            // A letter without a reward must not offer a button to claim it.
            IsClaimed = letter.IsClaimed || reward is null,
            Reward = reward is null ? "" : $"{reward.Type} {reward.Amount}",
            CreationTime = letter.CreatedAt,
        };
    }
}
