using Engine.Graphics;
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.Tutorial;

/// <summary>Where the narrator stands.</summary>
public enum DialogPosition { Bottom, Center, Top }

/// <summary>Mrs. Blaster, who trains newcomers: she runs in, says a few words, and leaves. She is never in a finger's way.</summary>
public sealed class NarratorController : BoxPart
{
    public const string Picture = "pictures/cards/mrs_blaster";
    public const float Height = 340;

    const float Place = 190, Away = -330, Aside = 0.6f, HandAway = -BattleHud.TrayHeight - 80;
    const double SecondsToRead = 4;

    static readonly ShapeLook balloon = new("#FFFFFF", "#E3EDFF", 52)
    {
        Corners = new(52, 52, 52, 10), Rim = Palette.Own, RimWidth = 7,
        Shadow = Palette.Shadow.Fade(0.34f), ShadowDrop = 12, ShadowBlur = 22,
    };

    readonly Text speechText = Label("", 46);
    readonly SceneObject narratorTransform, speechBubbleTransform;

    public NarratorController()
    {
        (speechText.Wraps, speechText.MinFontSize) = (true, 30);
        var figure = new Image { Sprite = World.Current.Content.Find<Sprite>(Picture), KeepsAspect = true, CatchesInput = false };
        narratorTransform = Layer("Figure", GroundShadow(250, 46),
            Layer("Body", new Bobbing { Height = 10, Seconds = 1.6f }, figure.Pin(new(0.5f, 0), 0, -40, 410, 410)))
            .Pin(default, 0, 0, 380, Height);
        speechBubbleTransform = Plate(balloon, speechText.Stretch(new Margins(36, 14, 36, 18)))
            .Named("Bubble");
        speechBubbleTransform.Box().Pivot = default; // it grows from where she speaks
        speechBubbleTransform.Pin(default, 350, 136, 700, 168);
        _ = new SceneObject("Narrator")
        {
            this, new CanvasGroup { BlocksInput = false }, speechBubbleTransform.Hidden(), narratorTransform.Hidden(),
        }.Pin(new(0.5f, 0), 0, 0, 1080, Height);
        Stand(DialogPosition.Top);
    }

    /// <summary>
    /// Above the foot of the menu, above its trophy road, or below the clock of a battle. On tablets she is as much smaller as
    /// the page below her.
    /// </summary>
    void Stand(DialogPosition position)
    {
        var (point, y) = position switch
        {
            DialogPosition.Top => (1, -150),
            DialogPosition.Center => (0, 880),
            _ => (0, 240),
        };
        var scale = Portraits.PageScale;
        Box.Pivot = new(0.5f, point);
        Self.LocalScale = new(scale);
        this.Pin(new(0.5f, point), 0, y * scale, 1080, Height);
    }

    public bool IsSpeaking { get; private set; }

    /// <summary>In a battle she steps back once her words have been read: behind her stands what the newcomer is to attack.</summary>
    public bool StepsAside { get; init; }

    /// <summary>The hand of a battle, which makes room while she speaks at the bottom.</summary>
    public SceneObject? CardBar
    {
        get;
        init => (field, cardBarInitialY) = (value, value?.Box().AnchoredPosition.Y ?? 0);
    }

    readonly float cardBarInitialY;
    Routine? steppingAside;
    bool isAtBottom;

    /// <summary>Says one thing after the other, each for some seconds, or until a tap where that can mean nothing else.</summary>
    public IEnumerator<Wait> SetMessages(IReadOnlyList<string> dialogs, DialogPosition position, float seconds, bool goesOnWithTap)
    {
        foreach (var words in dialogs)
        {
            Say(words, position);
            var end = World.Time.RealNow + seconds;
            do yield return Wait.Frame;
            while (World.Time.RealNow < end && !(goesOnWithTap && Engine.Input.Current.IsTapped));
        }
        if (dialogs.Count > 0) Leave(dialogs[^1]);
    }

    public void Say(string words, DialogPosition position)
    {
        Stand(position);
        MoveCardBar(isAtBottom = position == DialogPosition.Bottom);
        Speak(words);
    }

    /// <summary>From where she stands, unless that is the place of the hand, which the player needs now.</summary>
    public void Say(string words)
    {
        if (isAtBottom) Say(words, DialogPosition.Top);
        else Speak(words);
    }

    void MoveCardBar(bool moveOut)
    {
        CardBar?.KillTweens();
        CardBar?.SlideTo(Axis.Y, cardBarInitialY + (moveOut ? HandAway : 0), 0.3f, Ease.OutCubic).RealTime();
    }

    /// <summary>What is said takes the place of what was.</summary>
    void Speak(string words)
    {
        speechText.Key = words;
        speechBubbleTransform.KillTweens();
        speechBubbleTransform.Active = true;
        speechBubbleTransform.LocalScale = new(0.001f);
        speechBubbleTransform.ScaleTo(1, 0.28f, Ease.OutBack).Delay(IsSpeaking ? 0 : 0.25f).RealTime();
        AudioManager.Play(UISounds.Instance?.GetInfoButtonSound());
        if (IsSpeaking) narratorTransform.PunchScale(new Vector3(-0.05f, 0.08f, 0), 0.35f, vibrato: 6).RealTime();
        else ComeIn();
        IsSpeaking = true;
        if (!StepsAside) return;
        steppingAside?.Stop();
        Stand(1);
        steppingAside = StartRoutine(StepAside());
    }

    IEnumerator<Wait> StepAside()
    {
        yield return Wait.RealSeconds(SecondsToRead);
        Stand(Aside);
    }

    /// <summary>She stays in her corner, whatever her size.</summary>
    void Stand(float size)
    {
        var full = Portraits.PageScale;
        Self.ScaleTo(size * full, 0.3f, Ease.OutCubic).RealTime();
        Self.SlideTo(Axis.X, (size - 1) * full * Box.Width / 2, 0.3f, Ease.OutCubic).RealTime();
    }

    void ComeIn()
    {
        narratorTransform.KillTweens(); // she may just be leaving
        if (!narratorTransform.Active) narratorTransform.Box().AnchoredPosition = new(Away, narratorTransform.Box().AnchoredPosition.Y);
        narratorTransform.Active = true;
        narratorTransform.SlideTo(Axis.X, Place, 0.4f, Ease.OutBack).RealTime();
    }

    /// <summary>With words, only if she has said nothing else since.</summary>
    public void Leave(string? words = null)
    {
        if (!IsSpeaking || (words is not null && words != speechText.Key)) return;
        IsSpeaking = false;
        MoveCardBar(false);
        speechBubbleTransform.ScaleTo(0, 0.16f, Ease.InCubic).RealTime().Then(() => speechBubbleTransform.Active = false);
        narratorTransform.SlideTo(Axis.X, Away, 0.3f, Ease.InBack).RealTime().Then(() => narratorTransform.Active = false);
    }
}
