using GameCore.ArenaSystem;
using GameCore.Tutorial;
using VelnorHttpService.Velnor.AuthService;
using VlnLoginService;

namespace GameCore.ProfileSystem;

/// <summary>
/// What the game knows of its player. Whoever has read the player's state anew hands it over here, and all screens take
/// it from here.
/// </summary>
public sealed partial class ProfileManager : SingletonBase<ProfileManager>
{
    sealed class State
    {
        public Action<PlayerInfo>? ProfileLoaded;
        public Action<List<Arena>>? TrophyDataLoaded;
        public Action<UserGameStateDto>? UserGameStateLoaded;
    }

    static State Now => World.Current.Slot<State>();

    /// <summary>The level that was seen last; 0 when none was.</summary>
    int _levelBeforeUpdate;

    /// <summary>How often the player has taken another name.</summary>
    int _renamed;

    /// <summary>Raised in the frame after the player is known.</summary>
    public static event Action<PlayerInfo> ProfileLoaded
    {
        add => Now.ProfileLoaded += value;
        remove => Now.ProfileLoaded -= value;
    }

    /// <summary>Raised in the frame after the rewards of the trophy road are known, or known anew.</summary>
    public static event Action<List<Arena>> TrophyDataLoaded
    {
        add => Now.TrophyDataLoaded += value;
        remove => Now.TrophyDataLoaded -= value;
    }

    public static event Action<UserGameStateDto> UserGameStateLoaded
    {
        add => Now.UserGameStateLoaded += value;
        remove => Now.UserGameStateLoaded -= value;
    }

    /// <summary>The player's numbers may have changed.</summary>
    public event Action? UpdatedProfileInfo;

    public event Action? LevelUp;

    public Signal OnNameChanged { get; } = new();

    /// <summary>The player as others meet him; none before anything is known.</summary>
    public PlayerInfo? MyProfileInfo { get; private set; }

    /// <summary>The player's own arenas, with what waits in them.</summary>
    public List<Arena> ArenaData { get; set; } = [.. ArenaSystem.ArenaData.Instance.Arenas.Select(static arena => arena.Clone())];

    public int TotalWinCount { get; private set; }
    public int ThreeStarWinCount { get; private set; }

    /// <summary>There is a new level that the player hasn't been told of.</summary>
    public bool IsLevelUp { get; set; }

    /// <summary>Where the player stands, as the backend told last.</summary>
    public UserGameStateDto? UserGameStateDto
    {
        get;
        set
        {
            if (!ReferenceEquals(field, value)) StateReadAt = World.Current.Time.RealNow;
            field = value;
            if (value is null) return;
            UpdateMyProfileInfo(value);
            Now.UserGameStateLoaded?.Invoke(value);
        }
    }

    /// <summary>When that was, in the world's own time: what it says of seconds counts from there.</summary>
    public double StateReadAt { get; private set; }

    public Arena? CurrentArena => ArenaData.At(MyProfileInfo?.HighestTrophies ?? 0);
    public Arena? NextArena => ArenaData.After(MyProfileInfo?.HighestTrophies ?? 0);

    public void UpdateMyProfileInfo(UserGameStateDto state)
    {
        TutorialManager.CurrentTutorial = state.CurrentTutorial;
        SetMyProfileInfo(state);
        CheckLevelUp();
        UpdatedProfileInfo?.Invoke();
    }

    public void SetMyProfileInfo(UserGameStateDto state)
    {
        var me = MyProfileInfo ??= new() { UserID = state.UserId, Name = state.Name ?? "" };
        me.TotalCrownCount = (int)state.CrownCount;
        (me.HighestTrophies, me.CurrentTrophies) = ((int)state.HighestScore, (int)state.TrophyScore);
        (me.XPPoint, me.Level) = ((int)state.Experience, (int)state.LevelPoint);
        TotalWinCount = (int)((state.TotalPlayerWin ??= 0) + (state.TotalBotWin ??= 0));
        ThreeStarWinCount = state.ThreeStarWinCount ?? 0;
    }

    /// <summary>What is seen first is where the player begins; of several levels at once the highest counts.</summary>
    public void CheckLevelUp()
    {
        var level = MyProfileInfo!.Level;
        if (_levelBeforeUpdate == 0) _levelBeforeUpdate = level;
        if (level < 2 || level == _levelBeforeUpdate) return;
        _levelBeforeUpdate = level;
        IsLevelUp = true;
        LevelUp?.Invoke();
        Log.Info("User Level Up");
        AnalyticManager.Instance.HandleLevelUpEvent(level);
    }

    /// <summary>Tells whether the backend has accepted the name; if not, why.</summary>
    public Task<bool> ChangeUsername(string input, Action<Refusal>? refused = null)
    {
        var done = new TaskCompletionSource<bool>();
        AuthService.Instance.SetUserName(input, _ =>
        {
            _renamed++;
            if (MyProfileInfo is { } me) me.Name = input;
            RuntimeData.Instance!.Name = input;
            Log.Info("changed");
            OnNameChanged.Raise();
            done.SetResult(true);
        }, error =>
        {
            Log.Info($"Error: {error.Error?.Message}");
            refused?.Invoke(new(error.Error?.Reason));
            done.SetResult(false);
        });
        return done.Task;
    }

    /// <summary>The player has linked an account of another service.</summary>
    public void UpdateMyProfileAfterSignIn()
    {
        if (UserGameStateDto is { } state) SetMyProfileInfo(state);
        if (LoginManager.Instance is { } login) login.HasLogin = true;
    }

    /// <summary>Somebody else is about to sign in: his level is no rise of this one.</summary>
    public void ResetMyProfileInfo()
    {
        MyProfileInfo = null;
        _levelBeforeUpdate = 0;
    }
}
