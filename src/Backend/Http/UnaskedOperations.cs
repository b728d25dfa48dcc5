using Backend.Reports;
using VelnorHttpService.Velnor.AskFriendService.Dto;
using VelnorHttpService.Velnor.AuthService;
using VelnorHttpService.Velnor.EventService;
using VelnorHttpService.Velnor.LeaderBoarService;
using VelnorHttpService.Velnor.LootBoxService.Dto;
using VelnorHttpService.Velnor.RemoteConfigService.Dto;
using VelnorHttpService.Velnor.ShareLinkService.Dto;
using VelnorHttpService.Velnor.UserProductService.Dto;
using VelnorHttpService.Velnor.UserStateService.Dto;

namespace Backend.Http;

/// <summary>Operations that the game does not use: they answer truly, mostly that there is nothing.</summary>
static class UnaskedOperations
{
    public static void Map(IEndpointRouteBuilder anyone, IEndpointRouteBuilder players)
    {
        foreach (var service in new[] { "Facebook", "Apple" })
            anyone.MapPost($"api/TokenAuth/Authenticate{service}", GuestAuthOutput (GeneralAuthDto _) =>
                throw new Refusal(ErrorCode.BadProof));

        var app = players.MapGroup("api/services/app");
        app.MapPost("UserClient/DisableDeveloperUser", (DisableDeveloperUserInput _) => new DisableDeveloperUserOutput
        {
            message = "Nobody is one",
        });
        app.MapPost("UserStateClient/CreateOrUpdate", async (PlayerId me, UserStateDto input, BackendDb db) =>
        {
            if (input.state?.Length > 64 * 1024) throw new Refusal(ErrorCode.TooMuch);
            (await db.Player(me)).State = input.state;
            return input;
        });
        app.MapGet("UserStateClient/Get", async (PlayerId me, BackendDb db) => new UserStateDto
        {
            state = (await db.Player(me)).State,
        });
        app.MapPost("RemoteConfigClient/GetRemoteConfigByName", (GetRemoteConfigByNameInput input) =>
            input.name != "test" ? throw new Refusal(ErrorCode.Unknown) : new RemoteConfigDto
            {
                ExtensionData = "ready",
            });

        app.MapGet("ProductClient/GetAvailableProducts", () => Array.Empty<GetAvailableProductsOutput>());
        app.MapGet("LootBoxClient/GetAll", () => new PagedResultDto<LootBoxDto>());
        foreach (var open in new[] { "OpenLootBox", "OpenNowLootBox" })
            app.MapPost($"LootBoxClient/{open}", OpenLootBoxOutput[] (OpenLootBoxInput _) =>
                throw new Refusal(ErrorCode.Unknown));

        var scores = app.MapGroup("LeaderBoardClient");
        string[] lists = ["CurrentLeaderBoard", "GetCurrentLeaderBoardByCountry", "GetLeaderBoardByEventId"];
        foreach (var list in lists) scores.MapGet(list, () => Array.Empty<LeaderBoardDto>());
        foreach (var record in new[] { "SaveRecord", "SaveEventRecord" })
            scores.MapPost(record, (PlayerId me, LeaderBoardSaveRecordInput input, ReportBook book) =>
            {
                book.Keep("score", me, input);
                return new LeaderBoardDto
                {
                    alias = input.alias,
                    userId = me,
                    score = input.score,
                    userRank = input.userRank,
                };
            });
        app.MapGet("EventClient/GetActiveEvent", EventDto () => throw new Refusal(ErrorCode.Unknown));

        app.MapPost("ShareLinkClient/CreateShareLink", async (PlayerId me, BackendDb db) =>
            new ShareLinkDto { Token = (await db.Player(me)).FriendToken });
        app.MapPost("AskFriendClient/AskFriendEnergy", (PlayerId me, AskFriendEnergyInput input, ReportBook book) =>
        {
            book.Keep("energy", me, input);
            return new AskFriendDto
            {
                userId = me,
                title = input.title,
                description = input.description,
                isActive = false,
            };
        });
        app.MapPost("AskFriendClient/EarnFriendEnergy", AskFriendDto (EarnFriendEnergyInput _) =>
            throw new Refusal(ErrorCode.Unknown));
    }
}
