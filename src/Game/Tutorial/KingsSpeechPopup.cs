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
    const string First = "Tutorial.Menu.Road", Last = "Get5000Trophies";

    readonly Text speech = Body(First);
    bool hasHeardAll;

    KingsSpeechPopup() => Popup(this, new(900, 900),
        new Image { Sprite = World.Current.Content.Find<Sprite>(NarratorController.Picture), KeepsAspect = true, CatchesInput = false }.Sized(420, 420),
        speech, Button("Common.Continue", Looks.Sun, NextSpeech).Named("Continue").Sized(420, 128));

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
