namespace GameCore.ProfileSystem;

/// <summary>Has all read that the menu tells of its player, whenever it opens.</summary>
public sealed class ProfileLoader : Scenelet
{
    protected override void OnCreated()
    {
        if (HttpUtils.HasToken()) ProfileManager.Instance.LoginAsGuest(); // the gallery shows the menu without a player
    }
}
