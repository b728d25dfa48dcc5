/*
 * Carries the report of one shown advertisement as plain data, with isWatch and isFailedToLoad as
 * independent flags that both start out false.
 */
namespace VelnorHttpService.Velnor.AddAnalyze.Dto;

/// <summary>An advertisement that was shown.</summary>
public sealed class AdAnalyzeCreateInput
{
    public string? adId { get; set; }
    public string? type { get; set; }
    public string? userSessionNumber { get; set; }
    public string? menuSessionNumber { get; set; }
    public bool isWatch { get; set; }
    public bool isFailedToLoad { get; set; }
}

public sealed class AdAnalyzeDto
{
    public string? id { get; set; }
}
