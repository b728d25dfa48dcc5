using GameCore.ProfileSystem;
using GameCore.Tutorial;
using PanelSystem;

namespace GameCore.UI;

/// <summary>The page that the game opens with: who one is, where one stands, and the one next step.</summary>
public sealed partial class MainPanel : UIPanel
{
    sealed class State
    {
        public MainPanel? Instance;
        public TaskCompletionSource<bool> IsIAPInit = new(TaskCreationOptions.RunContinuationsAsynchronously);
    }

    public ModifiedButton battleButton = null!;
    public ModifiedButton dailyRewardButton = null!;

    /// <summary>The trophies of a battle that was won wait in it, and fly to where they are counted.</summary>
    public SceneObject animationTrophyParent = null!, topTrophyPos = null!;

    MainscreenProfileBarUI profileBar = null!;
    bool isFirstOpening, hasWon;

    public static MainPanel? Instance => World.Current.Slot<State>().Instance.OrNone();

    /// <summary>Completed by whoever knows what the shop sells: its page opens then.</summary>
    public static TaskCompletionSource<bool> IsIAPInit => World.Current.Slot<State>().IsIAPInit;

    protected override void OnCreated()
    {
        if (Awaken) return;
        base.OnCreated();
        World.Slot<State>().Instance = this;
        isFirstOpening = true;
        hasWon = MainscreenProfileBarUI.HasWonTrophies; // the top bar forgets it as soon as the coins have flown
        PrepareIntro();
    }

    public override void OnClosePanel() { }

    public override void OnOpenPanel()
    {
        if (isFirstOpening)
        {
            StartRoutine(PlayOneShotAnimations(oneShotAnimGroups));
            WalletSessionInfo.Instance.LoadData();
            if (WalletHandover.IsBackFromConnecting) StartRoutine(OpenWalletPopup());
        }
        if (HttpUtils.HasToken()) _ = ProfileManager.Instance.Refresh();
        InitShopPanel();
        if (hasWon) RewardTrophyAnimation();
        hasWon = false;
        if (!TutorialManager.IsTutorialActive) OpenGate();
        isFirstOpening = false;
        SetLoadComplete();
        SetDailyRewardActivity();
    }

    /// <summary>Whoever comes from connecting a wallet sees what is in it.</summary>
    static IEnumerator<Wait> OpenWalletPopup()
    {
        yield return Wait.Seconds(0.1f);
        _ = PopupSystem.PopupManager.Show<WalletInfoPopup>(WalletInfoPopup.Key);
        WalletHandover.IsBackFromConnecting = false;
    }

    public static void OnLoadUserGameStateResponse(UserGameStateDto userGameStateDto) =>
        ProfileManager.Instance.UserGameStateDto = userGameStateDto;

    async void InitShopPanel()
    {
        await IsIAPInit.Task;
        if (!IsDestroyed) OpenPanelFromRootReferenceWithCheck(Menu.screenPanels[UIFitAndSlideController.Shop]);
    }

    /// <summary>After seven days there is nothing left to collect.</summary>
    public void SetDailyRewardActivity() =>
        dailyRewardButton.Self.Parent!.Active = PlayerMemory.DaysTaken != AlertController.AllDays;

    public void RewardTrophyAnimation()
    {
        animationTrophyParent.Active = true;
        for (var i = 0; i < animationTrophyParent.Children.Count; i++)
        {
            var trophy = animationTrophyParent.Children[i];
            trophy.LocalScale = default;
            trophy.ScaleTo(1, 0.4f, Ease.OutBack).Delay(0.2f * i).RealTime()
                .Then(1.3f - 0.1f * i).MoveTo(topTrophyPos.Position, 0.7f, Ease.InBack).ScaleTo(0.7f, 0.7f)
                .Then(() =>
                {
                    trophy.Active = false;
                    profileBar.IsWaiting = false;
                    topTrophyPos.CompleteTweens();
                    topTrophyPos.ScaleTo(1.5f, 0.2f).Then().ScaleTo(1, 0.1f).RealTime();
                });
        }
    }
}
