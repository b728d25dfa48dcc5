/*
 * Saves and reads one UserStateDto at the account backend; both calls answer through optional
 * callbacks and return nothing themselves.
 */
using VelnorHttpService.Velnor.UserStateService.Dto;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.UserStateService;

/// <summary>A text that the backend keeps for the player.</summary>
public sealed class UserStateService : PersistentAutoSingleton<UserStateService>
{
    /// <summary>
    /// Each save goes to the same CreateOrUpdate address; nothing here checks first whether a state
    /// exists.
    /// </summary>
    public void SaveUserState(UserStateDto input, Action<UserStateDto>? result = null, OnError? err = null) =>
        this.Post(AccountUrl("UserStateClient/CreateOrUpdate"), input, result, err);

    public void GetUserState(Action<UserStateDto>? result = null, OnError? err = null) =>
        this.Get(AccountUrl("UserStateClient/Get"), Nothing, result, err);
}
