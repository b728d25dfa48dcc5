/*
 * Posts usage reports to the data service, with one class each for the menu, matches and
 * advertisements. Every Create hands its input and a route to the shared Post and returns nothing
 * itself. The answer arrives through the result callback and a failure through err; a caller may
 * leave out both.
 */
using VelnorHttpService.Velnor.AddAnalyze.Dto;
using VelnorHttpService.Velnor.InGameAnalyze.Dto;
using VelnorHttpService.Velnor.MainMenuAnalyze.Dto;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService;

/// <summary>Takes reports from the menu.</summary>
public sealed class MainMenuAnalyzeService : PersistentAutoSingleton<MainMenuAnalyzeService>
{
    public void Create(
        MainMenuAnalyzeCreateInput input, Action<MainMenuAnalyzeDto>? result = null, OnError? err = null) =>
        this.Post(DataUrl("MainMenuAnalyzeClient/Create"), input, result, err);
}

/// <summary>Takes reports from matches.</summary>
public sealed class InGameAnalyzeService : PersistentAutoSingleton<InGameAnalyzeService>
{
    public void Create(InGameAnalyzeCreateInput input, Action<InGameAnalyzeDto>? result = null, OnError? err = null) =>
        this.Post(DataUrl("InGameAnalyzeClient/Create"), input, result, err);
}

/// <summary>Takes reports on advertisements.</summary>
public sealed class AddAnalyzeService : PersistentAutoSingleton<AddAnalyzeService>
{
    /// <summary>
    /// The route is spelled AdAnalyzeClient, unlike the class, so a renaming of the class must not
    /// reach this string.
    /// </summary>
    public void Create(AdAnalyzeCreateInput input, Action<AdAnalyzeDto>? result = null, OnError? err = null) =>
        this.Post(DataUrl("AdAnalyzeClient/Create"), input, result, err);
}
