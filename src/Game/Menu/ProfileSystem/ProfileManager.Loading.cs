using DataManagement;
using GameCore.ArenaSystem;
using ItemSystem.Obtainables;
using MultiThreading;
using VelnorHttpService.Velnor.AuthService;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameCore.ProfileSystem;

/// <summary>Who the player is, where he stands, and what the trophy road holds for him: asked in this order.</summary>
public sealed partial class ProfileManager
{
    /// <summary>The player is known; his rewards may still be on their way.</summary>
    public bool ProfileInitialized { get; private set; }

    public bool ArenaDataInitialized { get; private set; }

    Task<bool> reading = Task.FromResult(true);
    Task<bool>? next;

    /// <summary>
    /// Reads anew where the player stands. Whoever asks while a read is under way shares one more after it: the running one
    /// may not know yet what he has just done.
    /// </summary>
    /// <returns>Whether the backend has answered. If not, all stays as it was.</returns>
    public Task<bool> Refresh() => next ?? (reading.IsCompleted ? reading = Read() : next = ReadAfter(reading));

    async Task<bool> ReadAfter(Task running)
    {
        await running;
        next = null;
        return await (reading = Read());
    }

    Task<bool> Read()
    {
        var (answer, player) = (new TaskCompletionSource<bool>(), HttpUtils.PlayerKey);
        DataHandler.Instance.RequestUserGameState(state =>
        {
            var isHis = HttpUtils.PlayerKey == player; // somebody else may have signed in meanwhile
            try
            {
                if (isHis) UserGameStateDto = state;
            }
            finally
            {
                answer.SetResult(isHis); // whoever fails to listen must not keep others waiting
            }
        }, _ => answer.SetResult(false));
        return answer.Task;
    }

    public void LoginAsGuest()
    {
        var asked = _renamed;
        DataHandler.Instance.GetSessionInfo(session =>
        {
            if (asked == _renamed) OnLogin(session);
            else LoginAsGuest(); // it may tell the old name
        }, OnLoginFail);
    }

    public async void OnLogin(GetCurrentLoginInformationsOutput session)
    {
        if (session.user is not { } user)
        {
            OnLoginFail(null);
            return;
        }
        MyProfileInfo ??= new();
        (MyProfileInfo.UserID, MyProfileInfo.Name) = (user.id, user.name ?? "");
        if (await Refresh()) LoadPlayerInfoThread();
    }

    static void OnLoginFail(HttpErrorResultDto? error) => Log.Error("Guest login is failed.");

    public void LoadPlayerInfoThread()
    {
        TesselMainThreadWorker.AddJob(() =>
        {
            if (MyProfileInfo is { } me) Now.ProfileLoaded?.Invoke(me);
        });
        DataHandler.Instance.RequestMyTrophyData(OnTrophyDataLoaded, OnTrophyDataLoadFailed);
        ProfileInitialized = true;
    }

    public void OnTrophyDataLoaded(List<TrophyDto> trophies)
    {
        var steps = trophies.ToLookup(static step => step.ArenaId);
        foreach (var arena in ArenaData)
        {
            arena.Rewards.Clear();
            arena.Rewards.AddRange(steps[arena.Id].Select(step => new ArenaReward(step.ReachPoint)
            {
                Obtainables = ProcessTrophyContents(step.TrophyContents, step.Id),
                OptionalObtainables = ProcessTrophyContents(step.OptionalTrophyContents, step.Id),
                RewardObtained = step.IsObtain == true,
            }));
        }
        TesselMainThreadWorker.AddJob(() => Now.TrophyDataLoaded?.Invoke(ArenaData));
        ArenaDataInitialized = true;
    }

    public void OnTrophyDataLoadFailed(HttpErrorResultDto error) =>
        Log.Error($"{error.Error?.ErrorType}: {error.Error?.Message}");

    /// <summary>What a step grants, as far as players can hold it.</summary>
    public static List<IObtainable> ProcessTrophyContents(List<TrophyContent>? contents, string? trophyId) =>
        [.. (contents ?? []).Select(content => Item(content, trophyId)).OfType<IObtainable>()];

    static ObtainableItem? Item(TrophyContent content, string? trophyId)
    {
        var pictures = SpriteDatabase.Instance.RewardSprites;
        ObtainableItem? item = content.ItemType switch
        {
            ItemType.Chest when ChestSystem.ChestListManager.Instance.chests.Find(chest => chest.id == content.ItemId) is { } chest =>
                new ObtainableChest { ItemCard = chest, ObtainableName = chest.name },
            ItemType.Chest => new ObtainableChest(),
            ItemType.Card when CardsList.Instance.AllCardsList.GetCardByBackendID(content.ItemId ?? "") is { } card =>
                new ObtainableCard { ItemCard = card, ObtainableName = card.Name },
            ItemType.Card => new ObtainableCard(),
            ItemType.Coin => new ObtainableCoin { ItemCard = new DefaultItemCard(pictures.coin) },
            ItemType.Gem => new ObtainableDiamond { ItemCard = new DefaultItemCard(pictures.gem) },
            _ => null,
        };
        if (item is null) return null;
        (item.ObtainableID, item.TrophyID, item.ObtainableCount) = (content.ItemId, trophyId, (int)content.Amount);
        return item;
    }
}
