using Engine.Interface;
using PopupSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>A battle has ended without the player: says so, and what it has cost him.</summary>
public sealed class MissedBattlePopup : APopupPanel
{
    public const string Key = "MissedBattlePopup";

    readonly Text words = Body(""), change = Label("", 72);
    readonly SceneObject trophies;

    MissedBattlePopup()
    {
        trophies = Row(16, Icon("trophy_plain", 96), change);
        Popup(this, new(860, 620), Heading("Missed.Title"), words, trophies, Button("Common.Ok", Looks.Sun.OnPaper(), ClosePopup).Sized(380, 128));
    }

    public static SceneObject Build() => new MissedBattlePopup().Self;
    public static void ShowSample() => Open(-20);

    public static async void Open(int trophies) => (await PopupManager.Show<MissedBattlePopup>(Key))?.Show(trophies);

    void Show(int change)
    {
        words.Key = change switch { > 0 => "Missed.Won", < 0 => "Missed.Lost", _ => "Missed.Nothing" };
        trophies.Active = change != 0;
        this.change.Value = EndGameRewardAnim.ScoreChangeStringFormat(change);
    }

    public override void OnOpenPanel() { }
    public override void OnClosePanel() { }
}
