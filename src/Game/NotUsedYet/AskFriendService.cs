/*
 * Posts two requests about friends' energy to the account service, one to ask for it and one to
 * earn it; both answer with an AskFriendDto through the optional callback, not through a return
 * value.
 */
using VelnorHttpService.Velnor.AskFriendService.Dto;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.AskFriendService;

/// <summary>Energy from friends.</summary>
public sealed class AskFriendService : PersistentAutoSingleton<AskFriendService>
{
    public void AskFriendEnergy(AskFriendEnergyInput input, Action<AskFriendDto>? result = null, OnError? err = null) =>
        this.Post(AccountUrl("AskFriendClient/AskFriendEnergy"), input, result, err);

    public void EarnFriendEnergy(
        EarnFriendEnergyInput input, Action<AskFriendDto>? result = null, OnError? err = null) =>
        this.Post(AccountUrl("AskFriendClient/EarnFriendEnergy"), input, result, err);
}
