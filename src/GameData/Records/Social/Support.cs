/*
 * Carries support tickets: what a player sends, what is read back, the id that closes one, the
 * subjects to choose from and the filter for pages of them. Nothing is checked here, and all texts
 * of a ticket may be null.
 */
namespace VelnorHttpService.Velnor.Support.Dto;

/// <summary>A new ticket.</summary>
public sealed class SupportCreateInput
{
    public string? GameId { get; set; }
    public string? SupportCode { get; set; }
    public string? Email { get; set; }
    public string? Subject { get; set; }
    public string? Message { get; set; }
}

public sealed class SupportDto
{
    public string? GameId { get; set; }
    public string? SupportCode { get; set; }
    public string? Email { get; set; }
    public string? Subject { get; set; }
    public string? Message { get; set; }
}

public sealed class CloseSupportInput
{
    public string? id { get; set; }
}

public sealed class GetAllSupportSubjectsOutput
{
    /// <summary>
    /// Begins as an empty list, so a fresh output can be filled at once.
    /// </summary>
    public List<string> subjects { get; set; } = [];
}

public sealed class PagedSupportInput : PagedFilterRequestDto
{
    public string? keyword { get; set; }
    public bool? isActive { get; set; }
}
