using Engine.Interface;
using GameCore.ProfileSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Where the player gives himself a name. A plate shows how others will see it.</summary>
public sealed class ChangeUserName : Scenelet
{
    public const int Shortest = 4;
    const float TimeToRead = 1.2f;

    static readonly Vector2 size = new(984, 932);
    static readonly Color wrong = "#B81F42";

    readonly InputField inputField;
    readonly Text preview = Label("", 72, Letters.Light), trophies = Label("", 32, Letters.Light), count = Label("", 32, Letters.Soft),
        message = Label("", 32, new(wrong));
    readonly Image face = new() { KeepsAspect = true, CatchesInput = false };
    readonly SceneObject plate, trouble, writing, done, confetti;
    readonly Action close;

    public ChangeUserName(Action close)
    {
        this.close = close;
        inputField = Input("Profile.NewName", TextFilter.Longest, FilterTheText);
        (preview.Align, preview.MinFontSize, message.Align, message.MinFontSize) = (TextAlign.Left, 44, TextAlign.Left, 24);
        plate = Plate(Looks.Own,
            Plate(Looks.Own with { Radius = 24, RadiusShare = 0 }, Layer("Face", new Mask { Radius = 24 }, face.Stretch())).At(32, 28, 112, 112),
            preview.At(172, 18, 576, 84),
            Row(10, Icon("trophy", 48), trophies).Pin(new(0, 1), 172, -104)).Named("Plate").At(102, 168, 780, 168);
        trouble = Layer("Trouble", Icon("sign_warning", 44).Tinted(wrong).Pin(new(0, 0.5f), 0, 0, 44, 44), message.Stretch(new Margins(58, 0, 0, 0))).Hidden();
        var save = Button("Profile.Save", Looks.Sun.OnPaper(), ChangeName, 56).Named("Save");
        inputField.Submitted.Bind(_ =>
        {
            if (!save.Self.GetBelow<ButtonFace>()!.IsBusy) save.Clicked.Raise();
        });
        writing = Layer("Writing", inputField.At(32, 440, 920, 108), count.Pin(new(1, 1), -64, -474), trouble.At(48, 562, 888, 48),
            save.At(32, 704, 920, 168));
        done = Layer("Done",
            Plate(Looks.Leaf with { LipShare = 0, Radius = 54 }, Icon("sign_check", 112).Tinted(Palette.Ink)).Pin(new(0.5f, 1), 0, -516, 168, 168),
            Title("Profile.Changed").Pin(new(0.5f, 1), 0, -704));
        confetti = Layer("Confetti", new Confetti()).At(0, -60, size.X, 560);
        HeadedPaper(size, 392, new(Head(ProfilePanel.Sky)), new(492, 236), close,
            Title("Profile.YourName", Letters.Light).Pin(new(0.5f, 1), 0, -40), plate, writing, done, confetti).With(this).Named("YourName");
    }

    /// <summary>Begins anew, with an empty line.</summary>
    public void ResetInputField()
    {
        StopAllRoutines();
        if (ProfileManager.Instance.MyProfileInfo is { } me)
        {
            face.Sprite = BackgroundDatabase.Instance.AvatarOf(me.UserID)?.Avatar;
            trophies.Value = Texts.Number(me.CurrentTrophies);
        }
        inputField.Value = "";
        Show("");
        (writing.Active, done.Active, confetti.Active) = (true, false, false);
        plate.LocalScale = Vector3.One;
    }

    public void Focus() => inputField.Focus();

    void FilterTheText(string text)
    {
        var (name, isRejected) = TextFilter.TextToAlphaNumericOnly(text);
        if (name != text) inputField.Value = name; // which comes back here
        else Show(name);
        if (isRejected) Shake();
    }

    void Show(string name)
    {
        preview.Value = name.Length > 0 ? name : ProfileManager.Instance.MyProfileInfo?.Name ?? "";
        count.Value = $"{name.Length}/{TextFilter.Longest}";
        SetTrouble(null);
    }

    void SetTrouble(string? words)
    {
        trouble.Active = inputField.Self.Require<InputFace>().HasError = words is not null;
        if (words is not null) message.Localized = new(words);
    }

    void Shake()
    {
        inputField.Self.KillTweens();
        inputField.At(32, 440, 920, 108);
        inputField.ShakePlace(new(14, 0), 0.3f, 14).RealTime();
    }

    void Refuse(string words)
    {
        SetTrouble(words);
        Shake();
        Focus(); // the tap on the button has taken it
    }

    public async Task ChangeName()
    {
        var name = inputField.Value;
        if (name.Length < Shortest)
        {
            Refuse("Profile.TooShort");
            return;
        }
        var block = RaycastBlockManager.Instance;
        block.OpenBlockObject(autoClose: false);
        var (why, isChanged) = (new Refusal(null), false);
        try
        {
            isChanged = await ProfileManager.Instance.ChangeUsername(name, refusal => why = refusal);
        }
        finally
        {
            block.CloseBlockObject();
        }
        if (isChanged) Log.Info($"Username Changed to {name} !");
        if (!IsActive) return; // the player has gone on meanwhile
        if (isChanged) StartRoutine(Celebrate());
        else Refuse(why.Words);
    }

    IEnumerator<Wait> Celebrate()
    {
        (writing.Active, done.Active, confetti.Active) = (false, true, true);
        plate.ScaleTo(1.06f, 0.4f, Ease.OutBack).RealTime();
        done.PunchScale(0.12f, 0.5f, 3).RealTime();
        yield return Wait.RealSeconds(TimeToRead);
        close();
    }
}
