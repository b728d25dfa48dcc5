using ChestSystem;
using GameCore.PopupPanels;
using GameCore.Tutorial;

namespace PopupSystem;

/// <summary>
/// The popups that the game can open: a line each, in blocks by subject, with what it needs. When and over what each is
/// shown stands in settings/PopupPanels.json. All have the icons.
/// </summary>
public sealed record PopupTemplates(string Name, Func<SceneObject> Build, params string[] Needs)
{
    /// <summary>Opens it with made-up data, for pictures and tours. Without one it is just opened.</summary>
    public Action? Sample { get; init; }

    public static readonly IReadOnlyList<PopupTemplates> All =
    [
        // ---- Messages
        new(GeneralPurposePopup.Key, GeneralPurposePopup.Build) { Sample = GeneralPurposePopup.ShowSample },
        new(MissedBattlePopup.Key, MissedBattlePopup.Build) { Sample = MissedBattlePopup.ShowSample },

        new(DownloaderInfoPanel.Key, DownloaderInfoPanel.Build) { Sample = static () => AddressableDownloader.Instance?.OpenDownloaderInfoPopup() },
        new(AddressableDownloadPopup.Key, AddressableDownloadPopup.Build),

        // ---- Menu
        new(HamburgerMenuPopup.Key, HamburgerMenuPopup.Build, HamburgerMenuPopup.Needs),

        new(KingsSpeechPopup.Key, KingsSpeechPopup.Build, NarratorController.Picture),

        // ---- Player, levels and arenas
        new(ProfilePanel.Key, ProfilePanel.Build),
        new(LevelUpPopup.Key, LevelUpPopup.Build, LevelUpPopup.Needs) { Sample = LevelUpPopup.ShowSample },
        new(ArenaPopupPanel.Key, ArenaPopupPanel.Build, ArenaPopupPanel.Needs),
        new(ArenaRewardPopupPanel.Key, ArenaRewardPopupPanel.Build, Gifts.Needs) { Sample = ArenaRewardPopupPanel.ShowSample },
        new(NewArenaReachedPopup.Key, NewArenaReachedPopup.Build, NewArenaReachedPopup.Needs),
        new(LeaderBoardPanel.Key, LeaderBoardPanel.Build) { Sample = LeaderBoardPanel.ShowSample },

        // ---- Cards
        new(HeroInfoPopup.Key, HeroInfoPopup.Build, HeroInfoPopup.Needs) { Sample = HeroInfoPopup.ShowSample },
        new(HeroUpgradePopup.Key, HeroUpgradePopup.Build) { Sample = HeroUpgradePopup.ShowSample },

        // ---- Chests
        new(ChestInfoPanel.Key, ChestInfoPanel.Build, [.. ChestPictures.All, "pictures/treasure/coins_1"]) { Sample = ChestSamples.ShowInfo },
        new(ChestOpeningPopup.Key, ChestOpeningPopup.Build, ChestOpeningPopup.Needs) { Sample = ChestSamples.Open },
        new(ChestFullPopup.Key, ChestFullPopup.Build, [.. ChestPictures.All]),
        new(ArenaRewardChestFullPopup.Key, ArenaRewardChestFullPopup.Build, [.. ChestPictures.All]),
        new(NotEnoughGemPopup.Key, NotEnoughGemPopup.Build, "pictures/treasure/gems_1"),

        // ---- Shop
        new(ShopPopupPanel.Key, ShopPopupPanel.Build) { Sample = ShopPopupPanel.ShowSample },
        new(ShopChestBuyPopup.Key, ShopChestBuyPopup.Build) { Sample = ShopChestBuyPopup.ShowSample },
        new(OfferShopPopup.Key, OfferShopPopup.Build) { Sample = OfferShopPopup.ShowSample },
        new(PaymentPopup.Key, PaymentPopup.Build) { Sample = PaymentPopup.ShowSample },

        // ---- Daily reward, pass, journey
        new(DailyRewardPopup.Key, DailyRewardPopup.Build, Gifts.Needs) { Sample = TrackSamples.ShowDays },
        new(KingsJourneyPopupPanel.Key, KingsJourneyPopupPanel.Build, Gifts.Needs) { Sample = TrackSamples.ShowJourney },
        new(BattlePassPopupPanel.Key, BattlePassPopupPanel.Build, Gifts.Needs) { Sample = TrackSamples.ShowPass },
        new(BattlePassAlreadyHavePopup.Key, BattlePassAlreadyHavePopup.Build, "pictures/treasure/crown"),

        // ---- Friends and inbox
        new(SocialPopupPanel.Key, SocialPopupPanel.Build, SocialPopupPanel.Needs) { Sample = SocialSamples.ShowFriends },
        new(FriendlyBattleRequestPopup.Key, FriendlyBattleRequestPopup.Build) { Sample = FriendlyBattleRequestPopup.ShowSample },
        new(AddFriendConfirmPopup.Key, AddFriendConfirmPopup.Build) { Sample = AddFriendConfirmPopup.ShowSample },
        new(SupportPopup.Key, SupportPopup.Build, SupportPopup.Needs) { Sample = SupportPopup.ShowSample },
        new(DeleteFriendConfirmPopup.Key, DeleteFriendConfirmPopup.Build) { Sample = DeleteFriendConfirmPopup.ShowSample },

        // ---- Settings and account
        new(SettingsPopupPanel.Key, SettingsPopupPanel.Build, SettingsPopupPanel.Needs),
        new(RateUsPopup.Key, RateUsPopup.Build),
        new(NotificationPermissionPopup.Key, NotificationPermissionPopup.Build, NotificationPermissionPopup.Needs),

        // ---- Wallet
        new(WalletInfoPopup.Key, WalletInfoPopup.Build, Game.Wallet.WalletLook.Needs) { Sample = WalletInfoPopup.ShowSample },
    ];

    public static void Define(Content content)
    {
        foreach (var popup in All) content.Define(PopupPanels.Templates + popup.Name, popup.Build, ["pictures/icons", .. popup.Needs]);
    }

    public void ShowSample()
    {
        if (Sample is not null) Sample();
        else _ = PopupManager.Show<APopupPanel>(Name);
    }

    /// <summary>Each popup has its line in the catalogue. A line without a popup is one to come.</summary>
    public static IReadOnlyList<string> Check(World world)
    {
        var names = new List<string>();
        world.Run(() => names.AddRange(PopupPanels.Instance.popupPanels.Select(item => item.Name)));
        return
        [
            .. All.Where(popup => !names.Contains(popup.Name)).Select(popup => $"{popup.Name} has no line in PopupPanels.json."),
            .. names.GroupBy(name => name).Where(twins => twins.Count() > 1).Select(twins => $"PopupPanels.json names {twins.Key} twice."),
        ];
    }
}
