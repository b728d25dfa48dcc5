using Engine.Interface;
using GameCore.ProfileSystem;
using PopupSystem;

namespace GameCore.UI;

/// <summary>The player's name and trophies on the battle page.</summary>
public sealed class MainscreenProfileBarUI : Scenelet
{
    const int LongestName = 20;

    public CountingNumber trophyCountText = null!;
    public Text userNameText = null!;

    static ProfileManager Profile => ProfileManager.Instance;

    public static void OpenProfile()
    {
        PopupManager.Instance?.OpenPopup("ProfilePopup");
        AnalyticManager.ScreenEvent.HandleMainProfileModalOpen();
        AnalyticManager.ButtonClickEvent.HandleMainProfile();
    }

    protected override void OnCreated()
    {
        ProfileManager.ProfileLoaded += ProfileDataLoaded;
        Profile.OnNameChanged.Add(OnNameChanged);
        Profile.UpdatedProfileInfo += Show;
        Show();
    }

    protected override void OnDestroyed()
    {
        ProfileManager.ProfileLoaded -= ProfileDataLoaded;
        Profile.OnNameChanged.Remove(OnNameChanged);
        Profile.UpdatedProfileInfo -= Show;
    }

    void ProfileDataLoaded(PlayerInfo me)
    {
        RuntimeData.Instance!.Name = me.Name;
        ShowProfileInfo(me);
    }

    void Show()
    {
        if (Profile.MyProfileInfo is { } me) ShowProfileInfo(me);
    }

    public void ShowProfileInfo(PlayerInfo me)
    {
        trophyCountText.Value = me.CurrentTrophies;
        if (me.Name.Length > 0) userNameText.Value = me.Name.Length > LongestName ? $"{me.Name[..LongestName]}..." : me.Name;
    }

    void OnNameChanged() => userNameText.Value = Profile.MyProfileInfo!.Name;
}
