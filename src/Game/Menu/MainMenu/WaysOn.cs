using _Scripts.ShopSystem;
using PopupSystem;

namespace GameCore.UI;

/// <summary>Where several popups lead on to.</summary>
public static class WaysOn
{
    /// <summary>Leaves the menu to link the account.</summary>
    public static void ToSignIn(APopupPanel popup)
    {
        AnalyticManager.ButtonClickEvent.HandleMainSettingsAccountLink();
        if (!World.Current.Scenes.IsDefined(SignInMenu.Scene))
        {
            Notice.NotYet(SignInMenu.Scene);
            return;
        }
        popup.ClosePopup();
        AddressableManager.LoadScene(SignInMenu.Scene);
    }

    /// <summary>To what the shop sells of a kind, such as the gems that somebody lacks.</summary>
    public static void ToShop(APopupPanel popup, ShopCategory section)
    {
        popup.ClosePopup();
        Panels.ShopPanel.Visit(section);
    }

    /// <summary>The shop is a page of the menu, below the popup.</summary>
    public static void ToShop(APopupPanel popup)
    {
        popup.ClosePopup();
        World.Current.Scheduler.After(0.3, static () =>
        {
            if (UIFitAndSlideController.InstanceExists) UIFitAndSlideController.Instance.ButtonClicked(UIFitAndSlideController.Shop);
        });
    }
}
