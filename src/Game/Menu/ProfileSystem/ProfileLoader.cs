using GameCore.ArenaSystem;

namespace GameCore.ProfileSystem;

/// <summary>Has all read that the menu tells of its player, whenever it opens; again if nobody has answered.</summary>
public sealed class ProfileLoader : Scenelet
{
    const double Patience = 5;

    bool isTold;

    protected override void OnCreated() => ProfileManager.TrophyDataLoaded += Hear;
    protected override void OnDestroyed() => ProfileManager.TrophyDataLoaded -= Hear;

    void Hear(List<Arena> arenas) => isTold = true;

    protected override void OnStart()
    {
        if (HttpUtils.HasToken()) StartRoutine(Load()); // the gallery shows the menu without a player
    }

    IEnumerator<Wait> Load()
    {
        do
        {
            ProfileManager.Instance.LoginAsGuest();
            if (InventoryManager.InventoryLoadingTask.IsFaulted) InventoryManager.Instance?.UpdateInventory();
            yield return Wait.RealSeconds(Patience);
        }
        while (!isTold || InventoryManager.InventoryLoadingTask.IsFaulted);
    }
}
