using Engine.Interface;
using static Game.Look.Widgets;

namespace GameCore.Multiplayer;

/// <summary>Words that somebody says, for some seconds. The next ones take their place, and stay as long.</summary>
public sealed class SpeechBalloon : Scenelet
{
    const double SecondsToRead = 3;

    readonly Text words = Label("", 46);
    readonly SceneObject balloon;
    Routine? showing;

    /// <param name="isOwn">Blue, as all that is the player's.</param>
    public SpeechBalloon(bool isOwn)
    {
        var look = new ShapeLook("#FFFFFF", isOwn ? "#E3EDFF" : "#FFE6EA", 40)
        {
            Corners = new(40, 40, 40, 6), // it grows up from there
            Rim = isOwn ? Palette.Own : Palette.Foe, RimWidth = 6,
            Shadow = Palette.Shadow.Fade(0.34f), ShadowDrop = 10, ShadowBlur = 18,
        };
        balloon = new SceneObject("Balloon") { new Shape(look), new LineLayout { Margins = new(40, 16) }, words }
            .Fitted().Hidden();
        balloon.Box().Pivot = default;
        _ = new SceneObject("Speech") { this, balloon }.Sized(0, 0);
    }

    public bool IsShown => balloon.Active;

    public void Say(string text)
    {
        Hide();
        words.Key = text;
        balloon.Active = true;
        balloon.LocalScale = Vector3.One;
        balloon.PunchScale(0.35f, 0.2f).RealTime();
        showing = StartRoutine(HideLater());
    }

    IEnumerator<Wait> HideLater()
    {
        yield return Wait.RealSeconds(SecondsToRead);
        yield return balloon.ScaleTo(0, 0.14f, Ease.InCubic).RealTime();
        balloon.Active = false;
    }

    public void Hide()
    {
        showing?.Stop();
        balloon.KillTweens();
        balloon.Active = false;
    }
}
