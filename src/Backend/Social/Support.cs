/*
 * Lets a player open, close and list support tickets. Create checks the input, counts the player's
 * recent tickets and only then adds a new one, whose id doubles as the support code and is what
 * CloseSupport looks up. Saving is left to the surrounding code, so the id is made here, ready for
 * the answer.
 */
using VelnorHttpService.Velnor.Support.Dto;

namespace Backend.Social;

/// <summary>Calls for help.</summary>
static class Support
{
    const int TicketsPerHour = 10;

    public static void Map(IEndpointRouteBuilder players)
    {
        var support = players.MapGroup("api/services/app/SupportClient");
        support.MapPost("Create", async (PlayerId me, SupportCreateInput input, BackendDb db, TimeProvider time) =>
        {
            // A null input, email or message fails the pattern too. A missing subject passes,
            // since null > 200 is false, and is stored as empty text.
            if (input is not { Email.Length: > 2 and <= 200, Message.Length: > 0 and <= 4000 }
                || input.Subject?.Length > 200)
                throw new Refusal(ErrorCode.BadRequest);
            var now = time.GetUtcNow().UtcDateTime;
            var hour = now.AddHours(-1);
            // Closed tickets count as well. With ten created in the last hour the next is refused;
            // one exactly an hour old no longer counts.
            var recent = await db.Tickets.CountAsync(ticket => ticket.PlayerId == me.Value && ticket.CreatedAt > hour);
            if (recent >= TicketsPerHour) throw new Refusal(ErrorCode.TooMany);
            var ticket = new Ticket
            {
                Id = Guid.NewGuid(),
                PlayerId = me,
                Email = input.Email,
                Subject = input.Subject ?? "",
                Message = input.Message,
                CreatedAt = now,
            };
            db.Tickets.Add(ticket);
            // The game id is only echoed: it is not put into the ticket, so the other routes
            // answer null.
            return Describe(ticket, input.GameId);
        });
        support.MapPost("CloseSupport", async (PlayerId me, CloseSupportInput input, BackendDb db) =>
        {
            if (!Guid.TryParse(input.id, out var id) || await db.Tickets.FindAsync(id) is not { } ticket
                || ticket.PlayerId != me)
                throw new Refusal(ErrorCode.Unknown);
            ticket.IsClosed = true;
            return Describe(ticket, null);
        });
        support.MapGet("GetSupportSubjects", () =>
            new GetAllSupportSubjectsOutput { subjects = ["FeedBack", "Purchase"] });
        support.MapGet("GetAll", async (PlayerId me, BackendDb db, int maxResultCount = 50, int skipCount = 0) =>
        {
            var tickets = db.Tickets.AsNoTracking().Where(ticket => ticket.PlayerId == me.Value);
            // A negative skip becomes 0 and a size of 500 becomes 200; the total ignores both.
            var page = await tickets.OrderByDescending(ticket => ticket.CreatedAt)
                .Skip(Math.Max(0, skipCount)).Take(Math.Clamp(maxResultCount, 0, 200)).ToListAsync();
            return new PagedResultDto<SupportDto>
            {
                totalCount = await tickets.CountAsync(),
                items = [.. page.Select(ticket => Describe(ticket, null))],
            };
        });
    }

    static SupportDto Describe(Ticket ticket, string? game) => new()
    {
        GameId = game,
        SupportCode = ticket.Id.ToString(),
        Email = ticket.Email,
        Subject = ticket.Subject,
        Message = ticket.Message,
    };
}
