using System.Text.Json;
using Microsoft.EntityFrameworkCore.ChangeTracking;
using Microsoft.EntityFrameworkCore.Metadata.Builders;
using Microsoft.EntityFrameworkCore.Storage.ValueConversion;

namespace Backend.Storage;

/// <summary>All that the backend remembers.</summary>
public sealed class BackendDb(DbContextOptions<BackendDb> options) : DbContext(options)
{
    public DbSet<Player> Players => Set<Player>();
    public DbSet<OwnedCard> Cards => Set<OwnedCard>();
    public DbSet<Chest> Chests => Set<Chest>();
    public DbSet<LedgerLine> Ledger => Set<LedgerLine>();
    public DbSet<Match> Matches => Set<Match>();
    public DbSet<Friendship> Friendships => Set<Friendship>();
    public DbSet<BattleRequest> BattleRequests => Set<BattleRequest>();
    public DbSet<Letter> Letters => Set<Letter>();
    public DbSet<Ticket> Tickets => Set<Ticket>();
    public DbSet<RefreshToken> RefreshTokens => Set<RefreshToken>();
    public DbSet<Receipt> Receipts => Set<Receipt>();
    public DbSet<SpecialOffer> SpecialOffers => Set<SpecialOffer>();
    public DbSet<Wallet> Wallets => Set<Wallet>();
    public DbSet<Transfer> Transfers => Set<Transfer>();
    public DbSet<ChainEntry> ChainEntries => Set<ChainEntry>();
    public DbSet<Report> Reports => Set<Report>();
    public DbSet<PlayerEvent> PlayerEvents => Set<PlayerEvent>();

    /// <summary>A player who must be there: whose token was accepted, or whom a match server knows.</summary>
    public async Task<Player> Player(long id) =>
        await Players.FindAsync(id) ?? throw new Refusal(ErrorCode.UnknownPlayer);

    /// <summary>
    /// Whoever asks. A good token without a player is left from another database: its owner has to sign in anew.
    /// </summary>
    internal async Task<Player> Player(PlayerId me) =>
        await Players.FindAsync(me.Value) ?? throw new Refusal(ErrorCode.NotSignedIn);

    protected override void ConfigureConventions(ModelConfigurationBuilder conventions) =>
        conventions.Properties<DateTime>().HaveConversion<UtcTime>();

    protected override void OnModelCreating(ModelBuilder model)
    {
        AsJson(model.Entity<Player>().Property(player => player.Decks));
        AsJson(model.Entity<Chest>().Property(chest => chest.Contents));
        AsJson(model.Entity<Match>().Property(match => match.Record));
        AsJson(model.Entity<Letter>().Property(letter => letter.Reward));

        // Deeds are looked up by ranges of plain characters, which the order of a language would mix up.
        if (Database.IsNpgsql()) model.Entity<LedgerLine>().Property(line => line.Deed).UseCollation("C");
    }

    /// <summary>Such values are replaced, never changed: to see whether they are the same nobody has to write them down.</summary>
    static void AsJson<T>(PropertyBuilder<T> property) => property.HasConversion(
        new ValueConverter<T, string>(value => Write(value), text => Read<T>(text)),
        new ValueComparer<T>((a, b) => ReferenceEquals(a, b), value => value == null ? 0 : value.GetHashCode(), value => value));

    internal static string Write<T>(T value) => JsonSerializer.Serialize(value, WireFormat.Options);
    internal static T Read<T>(string text) => JsonSerializer.Deserialize<T>(text, WireFormat.Options)!;

    /// <summary>Databases forget that a time is universal.</summary>
    internal sealed class UtcTime() : ValueConverter<DateTime, DateTime>(
        time => time.ToUniversalTime(), time => DateTime.SpecifyKind(time, DateTimeKind.Utc));
}
