namespace VelnorHttpService.Velnor.UserStateService.Dto;

/// <summary>A text that the backend keeps for a player.</summary>
public sealed class UserStateDto
{
    public string? state { get; set; }
}
