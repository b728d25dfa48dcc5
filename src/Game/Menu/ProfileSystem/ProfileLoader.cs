namespace GameCore.ProfileSystem;

/// <summary>Has all read that the menu tells of its player, whenever it opens; again if nobody has answered.</summary>
public sealed class ProfileLoader : Scenelet
{
    const double Patience = 5;

    protected override void OnStart()
    {
        if (HttpUtils.HasToken()) StartRoutine(Load()); // the gallery shows the menu without a player
    }

    static IEnumerator<Wait> Load()
    {
        do
        {
            ProfileManager.Instance.LoginAsGuest();
            yield return Wait.RealSeconds(Patience);
        }
        while (!ProfileManager.Instance.ArenaDataInitialized);
    }
}
