using Engine.Graphics;
using Engine.Interface;
using PopupSystem;
using static AnalyticManager;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.Tutorial;

/// <summary>What newcomers are told before they are on their own: where the road leads, and how far it goes.</summary>
public sealed class KingsSpeechPopup : APopupPanel
{
    public const string Key = "KingsSpeechPopup";

    const string First = "Tutorial.Menu.Road", Last = "Get5000Trophies";

    readonly Text speech = Label(First, 54);
    bool hasHeardAll;

    KingsSpeechPopup()
    {
        speech.Wraps = true;
        var picture = new Image { Sprite = World.Current.Content.Find<Sprite>(NarratorController.Picture), KeepsAspect = true, CatchesInput = false };
        Popup(this, new(920, 1040),
            Layer("Figure", Glow("#FFE58A").Sized(820, 820), GroundShadow(420, 70).Pin(new(0.5f, 0), 0, -26, 420, 70), picture.Sized(820, 820)).Sized(760, 460),
            speech.Sized(780, 170), Button("Common.Continue", Looks.Sun, NextSpeech, 56).Named("Continue").Sized(460, 140));
    }

    public static SceneObject Build() => new KingsSpeechPopup().Self;

    void NextSpeech()
    {
        if (hasHeardAll)
        {
            ClosePopup();
            return;
        }
        hasHeardAll = true;
        speech.Key = Last;
        speech.Self.PunchScale(0.08f, 0.3f).RealTime();
        TutorialEvent.HandleSecondStepMenuNewArenaFirstText();
        TutorialEvent.HandleSecondStepMenuNewArenaSecondText();
    }

    public override void OnOpenPanel() => (hasHeardAll, speech.Key) = (false, First);
    public override void OnClosePanel() { }
}
