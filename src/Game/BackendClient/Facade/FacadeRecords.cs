using VelnorHttpService.Velnor.InventoryService;

namespace DataManagement.DataTransferObjects;

/// <summary>What a step of the trophy road has granted.</summary>
public sealed class ObtainResponse
{
    public bool Result;
    public List<string> ObtainableIDs = [];
    public string? ObtainedTrophyId;
    public List<RewardItem>? RewardItems { get; set; }
    public List<ObtainableItem>? ObtainableItems { get; set; }

    public static explicit operator ObtainResponse(ObtainResponseDto reply) => new()
    {
        Result = reply.Result,
        ObtainableIDs = reply.ObtainableIds,
        ObtainedTrophyId = reply.ObtainedTrophyId,
        RewardItems = reply.RewardItems,
    };
}

/// <summary>Why a step of the trophy road could not be claimed.</summary>
public sealed class RequestError
{
    public string? Message { get; set; }
    public long? StatusCode { get; set; }

    public static explicit operator RequestError(HttpErrorResultDto error) =>
        new() { Message = error.Error?.Message, StatusCode = error.StatusCode };
}
