/*
 * Holds the data of the leaderboards and of events, without logic of its own. Rows of trophies and
 * rows of scores are separate types with no common base. UserRankDto is shared: the same totals go
 * in with a saved record and come out with a row. Under WireFormat's options members keep their
 * declared names, so renaming one changes the JSON.
 */
namespace VelnorHttpService
{
    /// <summary>A row of the leaderboard of trophies.</summary>
    public sealed class GetBestTrophScoreDto
    {
        public long UserId { get; set; }
        public string? Name { get; set; }
        public bool? IsActive { get; set; }
        public string? ExtensionData { get; set; }
        public long CrownCount { get; set; }
        public long LevelPoint { get; set; }
        public long TrophyScore { get; set; }
        public long HighestScore { get; set; }
        public long Experience { get; set; }
        public Guid? ArenaId { get; set; }
        public ArenaType ArenaType { get; set; }
        public int? CurrentUserRank { get; set; }
    }
}

namespace VelnorHttpService.Velnor.LeaderBoarService
{
    /// <summary>
    /// Every total may be null, which keeps "not given" apart from a total of 0.
    /// </summary>
    public sealed class UserRankDto
    {
        public int? TotalWins { get; set; }
        public int? TotalXp { get; set; }
        public int? TotalKill { get; set; }
        public int? TotalStars { get; set; }
    }

    /// <summary>A row of a leaderboard of scores.</summary>
    public sealed class LeaderBoardDto
    {
        public string? alias { get; set; }
        public long? userId { get; set; }
        public long score { get; set; }
        public int order { get; set; }
        public UserRankDto? userRank { get; set; }
    }

    public sealed class LeaderBoardSaveRecordInput
    {
        public string? alias { get; set; }
        /// <summary>
        /// An int, while LeaderBoardDto.score is a long: one record can bring at most
        /// 2,147,483,647.
        /// </summary>
        public int score { get; set; }
        public long duration { get; set; }
        public string? countryCode { get; set; }
        public UserRankDto? userRank { get; set; }
    }
}

namespace VelnorHttpService.Velnor.EventService
{
    public sealed class EventDto
    {
        public string? Name { get; set; }
        public DateTime StartDate { get; set; }
        public DateTime EndDate { get; set; }
        public string? Rewards { get; set; }
        public bool? IsActive { get; set; }
        public Guid Id { get; set; }
        public string? SceneName { get; set; }
    }

    public sealed class GetLeaderBoardByEventIdInput
    {
        /// <summary>
        /// It can't be null: an input in which nobody sets it carries Guid.Empty.
        /// </summary>
        public Guid EventId { get; set; }
    }
}
