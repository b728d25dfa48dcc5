using System.Net;
using System.Text;
using System.Text.Encodings.Web;
using Backend.Reports;

namespace Backend.Matchmaking;

/// <summary>Shows the owner which match servers there are and how they are doing, who waits for a match, and what players
/// do.</summary>
static class StatusPage
{
    const string Head = """
        <!doctype html><meta charset=utf-8><meta http-equiv=refresh content=2><title>Match servers</title>
        <style>
        body { font: 15px system-ui; margin: 2em; color: #20304f }
        table { border-collapse: collapse; margin-bottom: 2em } td, th { padding: .4em 1em; text-align: left }
        th { border-bottom: 2px solid #4e97ff } tr:nth-child(even) { background: #eef4ff }
        </style>
        """;

    public static void Map(IEndpointRouteBuilder owner) =>
        owner.MapGet("status", async (HttpContext context, MatchServers servers, ServerPool pool, Tickets tickets, EventBook events) =>
            IsLocal(context) ? Results.Content(await Page(servers, pool, tickets, events), "text/html", Encoding.UTF8) : Results.NotFound());

    /// <summary>A web page from elsewhere can't ask in the name of this machine either.</summary>
    static bool IsLocal(HttpContext context) =>
        context.Connection.RemoteIpAddress is { } caller && IPAddress.IsLoopback(caller)
        && context.Request.Host.Host is "localhost" or "127.0.0.1";

    static async Task<string> Page(MatchServers servers, ServerPool pool, Tickets tickets, EventBook events)
    {
        var page = new StringBuilder(Head);
        string[] columns = ["Name", "Address", "State", "Players", "Reserved for"];
        Table(page, "Sessions", columns, servers.All.Select(server => new[]
        {
            server.Session?.HostName ?? server.Own.Name, server.Session?.Endpoint ?? "", StateOf(server),
            $"{(server.Session?.Connections ?? 1) - 1}",
            server.Session?.Properties.GetValueOrDefault(SessionProperties.SlotReservedToPlayer).ToString() ?? "",
        }));
        Table(page, "Processes", ["Name", "Process", "Memory", "Busy for"], pool.Processes.Select(process =>
        {
            var (bytes, busy) = process.Cost;
            return new[] { process.Name, $"{process.Id}", $"{bytes >> 20} MB", $"{busy.TotalSeconds:0.0} s" };
        }));
        Table(page, "Tickets", ["Queue", "Player", "Trophies", "Mode", "State", "Match"], tickets.Known.Select(ticket => new[]
        {
            ticket.Queue, $"{ticket.Player}", $"{ticket.Attributes.CurrentTrophies}", ticket.Attributes.GameMode,
            $"{ticket.Status} {ticket.Reason}", ticket.MatchId ?? "",
        }));
        Table(page, "Latest events", ["Time", "Role", "Player", "Service", "Event", "Details"], (await events.Latest(30)).Select(evnt => new[]
        {
            $"{evnt.At:HH:mm:ss}", evnt.Role, $"{evnt.PlayerId}", evnt.Service, evnt.Name, evnt.Details,
        }));
        Table(page, "Events", ["Role", "Service", "Event", "Count"],
            (await events.Counts()).Select(one => new[] { one.Role, one.Service, one.Name, $"{one.Count}" }));
        return page.ToString();
    }

    static string StateOf(MatchServer server) => server switch
    {
        { Session: null } => "starting",
        { IsAllocated: true } => "allocated",
        { IsIdle: true } => "ready",
        { Session.Open: true } => "joined",
        _ => "in match",
    };

    static void Table(StringBuilder page, string title, string[] columns, IEnumerable<string[]> rows)
    {
        page.Append($"<h2>{title}</h2><table>");
        Row(page, "th", columns);
        foreach (var row in rows) Row(page, "td", row);
        page.Append("</table>");
    }

    static void Row(StringBuilder page, string kind, string[] cells)
    {
        page.Append("<tr>");
        foreach (var cell in cells) page.Append($"<{kind}>{HtmlEncoder.Default.Encode(cell)}</{kind}>");
        page.Append("</tr>\n");
    }
}
