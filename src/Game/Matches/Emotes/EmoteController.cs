using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.Multiplayer;

/// <summary>Lets the player choose an emote, and shows those of both sides in balloons.</summary>
public sealed class EmoteController : AutoSingleton<EmoteController>
{
    const double SecondsBetweenEmotes = 3;

    /// <summary>Beside the roof of the base: there it hides no tower.</summary>
    static readonly Vector3 mouth = new(0, 3.6f, 0);

    readonly SceneObject emoteTextsObject;
    readonly ModifiedButton chatMenuButton;
    readonly SpeechBalloon speechBalloon = new(isOwn: true), enemySpeechBalloon = new(isOwn: false);
    readonly EmoteAnalyticsEvent analytics = new();
    SceneObject? _enemyBaseTransform;

    public EmoteController()
    {
        chatMenuButton = Button(Looks.Pale, SetEmoteButton, Icon("sign_smile", 66).Tinted(Palette.Violet))
            .Closing(ButtonCloseType.CloseSelf).Named("Emotes").Pin(default, 20, 440, 112, 112);
        emoteTextsObject = Plate(Looks.Paper,
            Grid(2, new(280, 96), new(16), [.. EmotesScriptableObject.Instance.Emotes.Select(EmoteButton)]))
            .Named("EmoteList").Hidden();
        var rows = (EmotesScriptableObject.Instance.Emotes.Count + 1) / 2;
        emoteTextsObject.Pin(default, 20, 568, 640, rows * 112 + 48);
        _ = Layer("EmoteController", this, analytics, chatMenuButton, emoteTextsObject,
            speechBalloon.Pin(default, 148, 470, 0, 0), enemySpeechBalloon.Pin(default, 600, 1500, 0, 0));
    }

    SceneObject? EnemyBaseTransform => _enemyBaseTransform.OrNone()
        ?? (_enemyBaseTransform = ClientUnitManager.Instance.GetEnemyBaseTowerTransform());

    Button EmoteButton(Emote emote) => Button(emote.emoteName, Looks.Pale.OnPaper(), () =>
    {
        SetEmoteTextButton(emote.emoteId);
        ChangeEmoteActivity(false);
    }, 36).Closing(ButtonCloseType.CloseSelf).Named(emote.emoteName);

    protected override void OnStart()
    {
        _ = ClientEmoteManager.Instance; // else nobody would hear of the opponent's
        ClientEmoteManager.OnEmoteReceived_Client += OnEmoteReceived;
    }

    protected override void OnDestroyed()
    {
        ClientEmoteManager.OnEmoteReceived_Client -= OnEmoteReceived;
        base.OnDestroyed();
    }

    void SetEmoteButton()
    {
        analytics.SetEmoteButton();
        if (!emoteTextsObject.Active) speechBalloon.Hide();
        ChangeEmoteActivity(!emoteTextsObject.Active);
    }

    public void ChangeEmoteActivity(bool isActive)
    {
        emoteTextsObject.Active = isActive;
        if (!isActive) return;
        emoteTextsObject.LocalScale = new(0.75f);
        emoteTextsObject.ScaleTo(1, 0.2f, Ease.OutBack).RealTime();
    }

    /// <summary>The own balloon comes with the server's echo. Until the next emote some time has to pass.</summary>
    public void SetEmoteTextButton(int emoteId)
    {
        if (ClientPlayerManager.MyPlayerInfo is not { } me) return;
        ClientEmoteManager.Instance.Client_SendEmote(me.Id, emoteId);
        chatMenuButton.IsAvailable = false;
        World.Scheduler.After(SecondsBetweenEmotes, () => chatMenuButton.IsAvailable = true, realTime: true);
    }

    void OnEmoteReceived(int player, int emoteId)
    {
        if (EmotesScriptableObject.Instance.GetEmoteByID(emoteId) is not { } emote) return;
        (player == ClientPlayerManager.MyPlayerInfo?.Id ? speechBalloon : enemySpeechBalloon).Say(emote.emoteName);
    }

    /// <summary>The list makes room for a card, and the opponent speaks from his base.</summary>
    protected override void OnUpdate()
    {
        if (emoteTextsObject.Active && CardController.Instance is { DragExists: true }) ChangeEmoteActivity(false);
        if (enemySpeechBalloon.IsShown && EnemyBaseTransform is { } home)
            enemySpeechBalloon.Self.Box().AnchoredPosition = BattleOverlay.PlaceOf(home.Position + mouth) / Portraits.PageScale + new Vector2(100, 0);
    }
}
