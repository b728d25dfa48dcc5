/*
 * Reads the season's pass and the daily rewards, and claims from both, through the game backend.
 * The methods that return a Task still deliver their data through result or err, not through the
 * Task.
 */
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService;

/// <summary>The season's pass. Tasks end when the request is on its way.</summary>
public sealed class VevovuPassService : PersistentAutoSingleton<VevovuPassService>
{
    public Task GetActivePassByType(VevovuPassType input, Action<VevovuPassDto>? result = null, OnError? err = null)
    {
        // Not awaited: the Task returned below is already complete, so code after an await can't
        // count on result having run.
        this.Get(GameUrl("VevovuPassClient/GetActivePassByType"), input, result, err);
        return Task.CompletedTask;
    }

    public void ObtainReward(ObtainRewardInput input, Action<VevovuPassDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("VevovuPassClient/ObtainReward"), input, result, err);
}

/// <summary>The seven days of rewards. Tasks end when the request is on its way.</summary>
public sealed class DailyRewardService : global::PersistentAutoSingleton<DailyRewardService>
{
    public void ClaimRewards(Action<ClaimRewardDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("DailyRewardUser/ClaimReward"), Nothing, result, err);

    /// <summary>
    /// Sends no input and, like GetAllRewards, returns a finished Task, so anything that needs the
    /// streak belongs in result.
    /// </summary>
    public Task GetRewardStreakStatus(Action<DailyRewardUserDto>? result = null, OnError? err = null)
    {
        this.Get(GameUrl("DailyRewardUser/GetRewardStreakStatus"), Nothing, result, err);
        return Task.CompletedTask;
    }

    public Task GetAllRewards(Action<List<DailyRewardDto>>? result = null, OnError? err = null)
    {
        this.Get(GameUrl("DailyReward/GetAllDailyRewards"), Nothing, result, err);
        return Task.CompletedTask;
    }
}
