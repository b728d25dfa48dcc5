using Engine.Interface;
using PopupSystem;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The pass was bought already, perhaps on another device: nobody pays for it twice.</summary>
public sealed class BattlePassAlreadyHavePopup : APopupPanel
{
    public const string Key = "BattlePassAlreadyHavePopup";

    BattlePassAlreadyHavePopup() => Popup(this, new(820, 700), Heading("Pass.Yours"), Picture("pictures/treasure/crown").Sized(300, 240),
        Body("Pass.YoursAlready"), Button("Common.Ok", Looks.Sun, ClosePopup).Sized(420, 128));

    public static SceneObject Build() => new BattlePassAlreadyHavePopup().Self;

    public override void OnOpenPanel() { }
    public override void OnClosePanel() { }
}
