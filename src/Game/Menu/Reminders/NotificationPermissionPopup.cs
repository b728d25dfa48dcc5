/*
 * Turns a popup into an answer that can be awaited. Ask shows it and waits for the task in its
 * answer field; a button completes that task through Reply, and closing in another way completes
 * it as not determined, so the caller is not left waiting.
 */
using Engine.Interface;
using NotificationSystem;
using PopupSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Asks whether the game may remind its player, and shows how that would look.</summary>
public sealed class NotificationPermissionPopup : APopupPanel
{
    public const string Key = "NotificationPermissionPopup";

    const string Chest = "pictures/treasure/chest_mega", Program = "pictures/app_icon";

    public static readonly string[] Needs = [Chest, Program];

    static readonly Gradient blue = new(Looks.Sky.Top, Looks.Sky.Bottom);
    static readonly ShapeLook message = new(Color.White, 36) { Shadow = Palette.Shadow.Fade(0.34f), ShadowDrop = 10, ShadowBlur = 28 };

    readonly Image bell = Icon("bell", 220);
    readonly SceneObject sample;
    /// <summary>
    /// Can be completed only once, so OnOpenPanel replaces it when the popup is used again.
    /// </summary>
    TaskCompletionSource<PermissionAnswer> answer = new();

    NotificationPermissionPopup()
    {
        var question = Title("Reminder.Ask");
        question.MinFontSize = 44;
        sample = Plate(message,
            Layer("Program", new Mask { Radius = 28 }, Picture(Program).Stretch()).At(28, 24, 112, 112),
            Label("Reminder.ChestReady", 40).Pin(new(0, 1), 168, -26), Note("Reminder.ChestReady.Text").Pin(new(0, 0), 168, 28));
        // The null stands where other papers pass their closing action: this one leads out by its
        // two buttons.
        var paper = HeadedPaper(new(984, 1080), 500, new(Head(blue)), new(492, 250), null,
            Picture(Chest).At(222, -130, 540, 540), bell.At(640, -40, 220, 220), sample.Named("Sample").At(92, 408, 800, 160),
            question.At(32, 612, 920, 92), Body("Reminder.Why", Letters.Soft).At(64, 712, 856, 110),
            Button("Reminder.No", Looks.Pale.OnPaper(), () => Reply(PermissionAnswer.Denied), 50).Named("DontRemind").At(32, 864, 380, 168),
            Button("Reminder.Yes", Looks.Sun.OnPaper(), () => Reply(PermissionAnswer.Authorized), 56).Named("Remind").At(436, 864, 516, 168));
        paper.LocalScale = new(Portraits.PageScale);
        Layer(Key, this, paper);
    }

    public static SceneObject Build() => new NotificationPermissionPopup().Self;

    /// <summary>Not determined when the popup could not be shown, or went before the player has answered.</summary>
    public static async Task<PermissionAnswer> Ask() =>
        await PopupManager.Show<NotificationPermissionPopup>(Key) is { } popup ? await popup.answer.Task : PermissionAnswer.NotDetermined;

    void Reply(PermissionAnswer reply)
    {
        // The reply must be set before closing. OnClosePanel sets NotDetermined, and the first
        // result is the one that stays.
        answer.TrySetResult(reply);
        ClosePopup();
    }

    /// <summary>The bell rings, and there is the message.</summary>
    public override void OnOpenPanel()
    {
        // An unfinished source is kept, because somebody may be waiting for its task.
        if (answer.Task.IsCompleted) answer = new();
        // The sample starts at no size and is full grown after 0.8 seconds, while the bell, which
        // begins at 0.35, is still swinging.
        sample.LocalScale = default;
        sample.ScaleTo(1, 0.35f, Ease.OutBack).Delay(0.45f).RealTime();
        bell.Self.PunchRotation(new(0, 0, 28), 1.2f, vibrato: 7).Delay(0.35f).RealTime();
    }

    /// <summary>
    /// Does nothing after a reply, since the task is complete by then.
    /// </summary>
    public override void OnClosePanel() => answer.TrySetResult(PermissionAnswer.NotDetermined);
}
