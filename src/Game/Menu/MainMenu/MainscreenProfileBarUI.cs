/*
 * Shows name, avatar and trophies, and holds back a newly won count until the trophies have flown
 * in. Profile events lead to ShowProfileInfo, which skips the count while IsWaiting is set.
 * MainPanel clears IsWaiting when a trophy lands, and the setter then shows the current count. The
 * last count shown is kept in a slot of the world, from which the next bar starts.
 */
using Engine.Interface;
using GameCore.ProfileSystem;
using GameCore.Tutorial;

namespace GameCore.UI;

/// <summary>The player's name and trophies on the battle page.</summary>
public sealed class MainscreenProfileBarUI : Scenelet
{
    const int LongestName = 20;

    /// <summary>It outlives the menu: trophies of a battle are counted in before the player's eyes.</summary>
    sealed class Memory
    {
        /// <summary>
        /// Null until a count has been shown; then there is nothing to count up from, and the bar
        /// doesn't wait.
        /// </summary>
        public int? Trophies;
    }

    public CountingNumber trophyCountText = null!;
    public Text userNameText = null!;
    public Image face = null!;

    static ProfileManager Profile => ProfileManager.Instance;

    /// <summary>The trophies that have been won are still on their way.</summary>
    public bool IsWaiting
    {
        get;
        set
        {
            field = value;
            if (!value) Show();
        }
    }

    /// <summary>Lessons bring coins, but no trophies.</summary>
    public static bool HasWonTrophies => ClientMatchManager.GameEndWin && !TutorialManager.IsTutorialActive;

    protected override void OnCreated()
    {
        // Has to come before Show, which would otherwise overwrite the old count. With 100
        // remembered and 130 now, the bar says 100 until the first trophy lands.
        if (HasWonTrophies && World.Slot<Memory>().Trophies is { } before)
            (IsWaiting, trophyCountText.Value) = (true, before);
        ProfileManager.ProfileLoaded += ProfileDataLoaded;
        Profile.OnNameChanged.Add(OnNameChanged);
        Profile.UpdatedProfileInfo += Show;
        Show();
    }

    protected override void OnDestroyed()
    {
        // ProfileLoaded is static and outlives the bar, so without this it would go on calling a
        // destroyed one.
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
        // Without a profile the guest label stays.
        if (Profile.MyProfileInfo is { } me) ShowProfileInfo(me);
    }

    public void ShowProfileInfo(PlayerInfo me)
    {
        if (!IsWaiting)
        {
            trophyCountText.Value = me.CurrentTrophies;
            World.Slot<Memory>().Trophies = me.CurrentTrophies;
        }
        if (BackgroundDatabase.Instance.AvatarOf(me.UserID)?.Avatar is { } own) face.Sprite = own;
        // An empty name leaves the text as it is; one of 24 characters is cut to 20 and three
        // dots.
        if (me.Name.Length > 0) userNameText.Value = me.Name.Length > LongestName ? $"{me.Name[..LongestName]}..." : me.Name;
    }

    void OnNameChanged() => userNameText.Value = Profile.MyProfileInfo!.Name;
}
