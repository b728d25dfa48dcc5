using VelnorHttpService.Velnor.FriendService.Dto;

namespace Backend.Social;

/// <summary>Friends find each other by a link that one of them sends.</summary>
static class Friends
{
    public static void Map(IEndpointRouteBuilder players)
    {
        players.MapGet("getFriendToken", async (PlayerId me, BackendDb db) =>
        {
            var player = await db.Player(me);
            return new FriendTokenDto
            {
                friendEntity = await WithIds(player, db, isOwn: true),
                responseUrl = $"brightfall://friends?friend_code={player.FriendToken}",
            };
        });
        players.MapGet("getAllFriends", async (PlayerId me, BackendDb db) =>
        {
            var player = await db.Player(me);
            var ids = FriendsOf(me, db);
            var friends = await db.Players.AsNoTracking().Where(friend => ids.Contains(friend.Id))
                .OrderByDescending(friend => friend.Trophies).ToListAsync();
            return Fill(new FriendDto
            {
                friends = [.. friends.Select(friend => Fill(new Friend(), friend))],
                token = player.FriendToken,
                tokenCreationTime = player.CreatedAt,
            }, player);
        });
        players.MapGet("getFriendsOnlineStatus", async (PlayerId me, BackendDb db, Channels channels) =>
            (await FriendsOf(me, db).ToListAsync()).Select(friend => new FriendOnlineStatus
            {
                userId = friend, status = channels.IsOnline(friend) ? "online" : "offline",
            }));
        players.MapPost("getUserInformationByToken", async (PlayerId me, AddFriendWithTokenDto input, BackendDb db) =>
            await WithIds(await Find(input.token, db), db, isOwn: false));
        players.MapPost("addFriendWithToken", async (PlayerId me, AddFriendWithTokenDto input, BackendDb db, News news) =>
        {
            var friend = await Find(input.token, db);
            if (friend.Id == me) throw new Refusal(ErrorCode.Oneself);
            if (await db.Friendships.FindAsync(me.Value, friend.Id) is null)
            {
                db.Friendships.Add(new() { PlayerId = me, FriendId = friend.Id });
                db.Friendships.Add(new() { PlayerId = friend.Id, FriendId = me });
                news.Tell(friend.Id, "FriendAdded", ""); // who has sent the link may be looking at his list
            }
            return await WithIds(friend, db, isOwn: false);
        });
        players.MapPost("deleteFriend", async (PlayerId me, DeleteFriendDto input, BackendDb db) =>
        {
            db.Friendships.RemoveRange(await db.Friendships.Where(friendship =>
                friendship.PlayerId == me.Value && friendship.FriendId == input.friendId
                || friendship.PlayerId == input.friendId && friendship.FriendId == me.Value).ToListAsync());
            return await WithIds(await db.Player(input.friendId), db, isOwn: false);
        });
    }

    static IQueryable<long> FriendsOf(long player, BackendDb db) =>
        db.Friendships.Where(friendship => friendship.PlayerId == player).Select(friendship => friendship.FriendId);

    static async Task<Player> Find(string? token, BackendDb db) =>
        await db.Players.FirstOrDefaultAsync(player => player.FriendToken == token)
            ?? throw new Refusal(ErrorCode.UnknownPlayer);

    /// <summary>A player, with friends and token only for that very player.</summary>
    static async Task<FriendDto2> WithIds(Player player, BackendDb db, bool isOwn) => Fill(new FriendDto2
    {
        friends = isOwn ? await FriendsOf(player.Id, db).ToListAsync() : [],
        token = isOwn ? player.FriendToken : null,
        tokenCreationTime = player.CreatedAt,
    }, player);

    static T Fill<T>(T record, Player player) where T : Friend
    {
        record.userId = player.Id;
        record.name = player.Name;
        record.trophy = player.Trophies;
        return record;
    }
}
