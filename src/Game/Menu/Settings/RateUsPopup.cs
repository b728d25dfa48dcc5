using Engine.Interface;
using PopupSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Asks whether the player would like to tell others of the game.</summary>
public sealed class RateUsPopup : APopupPanel
{
    public const string Key = "RateUsPopup";

    /// <summary>The page where players rate the game; none until there is a store.</summary>
    static string StorePage => VersionSystem.VersionSettings.Instance.AndroidPlayStore;

    RateUsPopup() => Popup(this, new(860, 660), Icon("star", 190), Heading("RateUs.Title"), Body("RateUs.Question"),
        Row(32, Button("RateUs.Later", Looks.Pale.OnPaper(), ClosePopup), Button("RateUs.Yes", Looks.Sun.OnPaper(), OnClickYesButton).Named("Yes")));

    public static SceneObject Build() => new RateUsPopup().Self;

    public void OnClickYesButton()
    {
        ClosePopup();
        if (!Links.Current.Open(StorePage)) Notice.Show("RateUs.Thanks", "sign_heart");
    }

    public override void OnOpenPanel() { }
    public override void OnClosePanel() { }
}
