/*
 * Reads the active event and an event's scores from the data service and posts new records, with
 * answers arriving through optional callbacks.
 */
using VelnorHttpService.Velnor.LeaderBoarService;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.EventService;

/// <summary>Events and their tables of scores.</summary>
public sealed class EventService : PersistentAutoSingleton<EventService>
{
    /// <summary>
    /// The scores belong to LeaderBoardClient, not EventClient, and reading uses Get where saving
    /// uses Post.
    /// </summary>
    public void GetLeaderBoardByEventId(
        GetLeaderBoardByEventIdInput input, Action<List<LeaderBoardDto>>? result = null, OnError? err = null) =>
        this.Get(DataUrl("LeaderBoardClient/GetLeaderBoardByEventId"), input, result, err);

    public void SaveEventRecord(
        LeaderBoardSaveRecordInput input, Action<LeaderBoardDto>? result = null, OnError? err = null) =>
        this.Post(DataUrl("LeaderBoardClient/SaveEventRecord"), input, result, err);

    /// <summary>
    /// The request has no input of its own, so Nothing is passed.
    /// </summary>
    public void GetActiveEvent(Action<EventDto>? result = null, OnError? err = null) =>
        this.Get(DataUrl("EventClient/GetActiveEvent"), Nothing, result, err);
}
