using System.Text.Json;
using VelnorHttpService.Velnor.AddAnalyze.Dto;
using VelnorHttpService.Velnor.InGameAnalyze.Dto;
using VelnorHttpService.Velnor.MainMenuAnalyze.Dto;

namespace Backend.Reports;

/// <summary>What game and match servers report, kept as it came.</summary>
sealed class ReportBook(BackendDb db, TimeProvider time)
{
    public static void Map(IEndpointRouteBuilder players, IEndpointRouteBuilder matchServers)
    {
        (players, matchServers) = (players.MapGroup("api/services/app"), matchServers.MapGroup("api/services/app"));
        matchServers.MapPost("VevovuHistory/CreateVevovuHistory",
            (List<CreateHistoryAnalysisDto> input, ReportBook book) =>
        {
            foreach (var player in input) book.Keep("match", player.UserId, player);
            return true;
        });
        matchServers.MapPost("DisconnectLog/CreateLog", (CreateDisconnectLogDto input, ReportBook book) =>
            book.Keep("disconnect", input.UserId, input));
        players.MapPost("MatchMakingAnalyse/CreateMatchMakingAnalyse",
            (PlayerId me, MatchMakingAnalyse input, ReportBook book) =>
        {
            input.UserId = input.NonRealUserId = me;
            return book.Keep("matchmaking", me, input);
        });
        players.MapPost("MainMenuAnalyzeClient/Create",
            (PlayerId me, MainMenuAnalyzeCreateInput input, ReportBook book) =>
            new MainMenuAnalyzeDto { data = book.Keep("menu", me, input.data) });
        players.MapPost("InGameAnalyzeClient/Create", (PlayerId me, InGameAnalyzeCreateInput input, ReportBook book) =>
            new InGameAnalyzeDto { data = book.Keep("mission", me, input.data) });
        players.MapPost("AdAnalyzeClient/Create", (PlayerId me, AdAnalyzeCreateInput input, ReportBook book) =>
        {
            book.Keep("advertisement", me, input);
            return new AdAnalyzeDto { id = input.adId };
        });
    }

    public T Keep<T>(string kind, long? player, T content)
    {
        db.Reports.Add(new()
        {
            Kind = kind,
            PlayerId = player,
            At = time.GetUtcNow().UtcDateTime,
            Content = JsonSerializer.Serialize(content, WireFormat.Options),
        });
        return content;
    }
}
