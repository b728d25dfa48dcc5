using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace PopupSystem;

public enum PurposeType { None, Warning, Info, ColorlessInfo, Error }

/// <summary>A message under a title that says what kind of message it is. Handed over are the key of its words and the purpose.</summary>
public sealed class GeneralPurposePopup : APopupPanel
{
    public const string Key = "GeneralPurposePopup";

    public Text title = null!, text = null!;
    SceneObject picture = null!;

    public static SceneObject Build()
    {
        var (title, text) = (Heading("Info"), Body(""));
        var popup = new GeneralPurposePopup { title = title, text = text, picture = new SceneObject("Sign").Sized(176, 176) };
        popup.SetPopup(PurposeType.ColorlessInfo);
        return Popup(popup, new(820, 700), title, popup.picture, text, Row(
            Button("Common.Ok", Looks.Pale, popup.ClosePopup).Sized(300, 128),
            Button("Menu.Shop", Looks.Sun, () => popup.GoToShop(UIFitAndSlideController.Shop)).Named("Shop").Sized(360, 128)));
    }

    public static void ShowSample() =>
        _ = PopupManager.Show<GeneralPurposePopup>(GeneralPurposePopup.Key, ["Shop.About.Offers", PurposeType.ColorlessInfo]);

    public override void OnOpenPanel() => SetupPopup();
    public override void OnClosePanel() { }

    public void SetupPopup()
    {
        if (Vars is [_, { } purpose, ..]) SetPopup(purpose);
        if (Vars is [string words, ..]) text.Localized = new(words);
    }

    /// <param name="index">The page of the shop.</param>
    public void GoToShop(int index)
    {
        ClosePopup();
        if (!UIFitAndSlideController.InstanceExists) return;
        if (index == UIFitAndSlideController.Shop) GameCore.Panels.ShopPanel.ShowGems();
        else UIFitAndSlideController.Instance.MoveToPanel(index);
    }

    public void SetPopup(object type)
    {
        (string Words, ShapeLook Look, string Sign, Color Color)? look = type switch
        {
            PurposeType.Warning => ("Warning", Looks.Sun, "warning", Palette.Ink),
            PurposeType.Info => ("Info", Looks.Sky, "info", Color.White),
            PurposeType.ColorlessInfo => ("Info", Looks.Pale, "info", Palette.Violet),
            PurposeType.Error => ("Error", Looks.Coral, "cross", Color.White),
            _ => null,
        };
        if (look is not { } found) return;
        title.Localized = new(found.Words);
        picture.DestroyChildren();
        picture.With(Plate(found.Look with { LipShare = 0, Glint = default, Sheen = default }, Icon($"sign_{found.Sign}", 116).Tinted(found.Color)).Stretch());
    }
}
