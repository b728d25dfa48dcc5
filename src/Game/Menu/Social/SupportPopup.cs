using Engine.Interface;
using PopupSystem;
using VelnorHttpService.Velnor.Support.Dto;
using VelnorHttpService.Velnor.SupportService;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The player writes to us. What he has written is kept until it has arrived.</summary>
public sealed class SupportPopup : APopupPanel
{
    public const string Key = "SupportPopup";

    const int LongestAddress = 200, LongestText = 2000;

    public static readonly string[] Needs = [CardFaces.Large + "ball_droid"];

    static readonly Gradient violet = new("#7F4FE6", "#5A30BC");
    static readonly string[] subjects = ["FeedBack", "Purchase"];

    readonly Tabs subject = Tabs(null, "Support.Feedback", "Support.Purchase");
    readonly InputField emailField = Input("Support.Example", LongestAddress), issueDescription = Input("", LongestText);
    readonly SceneObject emptyInputWarnPopup, letter, FeedBack;

    SupportPopup()
    {
        (issueDescription.IsMultiline, issueDescription.Text.Wraps) = (true, true);
        var lines = issueDescription.Text.Fitted(Fit.Height).Box;
        (lines.Pivot, lines.AnchorMin, lines.AnchorMax, lines.OffsetMin, lines.OffsetMax) = (new(0, 1), new(0, 1), new(1, 1), default, default);
        emptyInputWarnPopup = Row(14, Icon("sign_warning", 44).Tinted("#B81F42"), Label("Support.Missing", 32, new("#B81F42")))
            .Pin(new(0, 1), 48, -596).Hidden();
        emailField.Changed.Bind(_ => CloseEmptyFieldWarn());
        issueDescription.Changed.Bind(_ => CloseEmptyFieldWarn());
        letter = HeadedPaper(new(984, 1392), 252, new(Head(violet)), new(728, 151), ClosePopup,
            Title("SideMenu.Support", Letters.Light).Pin(new(0, 1), 40, -60), SocialPopupPanel.Figure("ball_droid", 560, -124, 330),
            subject.At(32, 292, 920, 92),
            Label("Support.Address", 32).Pin(new(0, 1), 48, -420), emailField.At(32, 476, 920, 108), emptyInputWarnPopup,
            Label("Support.About", 32).Pin(new(0, 1), 48, -668), issueDescription.At(32, 724, 920, 360),
            Button(Looks.Sun.OnPaper(), null, Row(24, Icon("sign_send", 68).Tinted(Palette.Ink), Label("Support.Send", 56)).Pin(new(0.5f)))
                .Doing(CreateSupportIssue).Named("Send").At(32, 1144, 920, 168));
        FeedBack = HeadedPaper(new(984, 880), 440, new(Head(violet)), new(492, 250), null, SocialPopupPanel.Figure("ball_droid", 262, -130, 460),
            Title("Support.Thanks").At(32, 476, 920, 92), Body("Support.Answer").At(64, 576, 856, 56),
            Button("Common.Ok", Looks.Sun.OnPaper(), ClosePopup, 56).Named("Thanked").At(182, 664, 620, 144)).Hidden();
        letter.LocalScale = FeedBack.LocalScale = new(Portraits.PageScale);
        Layer(Key, this, letter, FeedBack);
    }

    public static SceneObject Build() => new SupportPopup().Self;

    /// <summary>Somebody has forgotten his address.</summary>
    public static async void ShowSample()
    {
        if (await PopupManager.Show<SupportPopup>(Key) is not { } popup) return;
        popup.issueDescription.Value = "The bridges on Dungeon are lovely. Could there be a third one?";
        popup.OpenEmptyFieldWarn();
    }

    public override void OnOpenPanel() => (letter.Active, FeedBack.Active) = (true, false);

    public override void OnClosePanel() => CloseEmptyFieldWarn();

    static bool IsEmpty(InputField field) => field.Value.Trim().Length == 0;

    public bool IsInputFieldsEmpty() => IsEmpty(emailField) || IsEmpty(issueDescription);

    /// <summary>What is missing gets a red edge.</summary>
    public void OpenEmptyFieldWarn()
    {
        emptyInputWarnPopup.Active = IsEmpty(emailField);
        foreach (var field in (InputField[])[emailField, issueDescription])
        {
            field.Self.Require<InputFace>().HasError = IsEmpty(field);
            if (IsEmpty(field)) field.ShakePlace(new(10, 0), 0.25f).RealTime();
        }
    }

    public void CloseEmptyFieldWarn()
    {
        emptyInputWarnPopup.Active = false;
        foreach (var field in (InputField[])[emailField, issueDescription]) field.Self.Require<InputFace>().HasError = false;
    }

    /// <summary>Asked once only: a second letter would be a second question. The address is logged nowhere.</summary>
    async Task CreateSupportIssue()
    {
        if (IsInputFieldsEmpty())
        {
            OpenEmptyFieldWarn();
            return;
        }
        var reply = new TaskCompletionSource<SupportDto?>();
        SupportService.Instance!.Create(new() { Email = emailField.Value.Trim(), Message = issueDescription.Value.Trim(), Subject = subjects[subject.Chosen] },
            reply.SetResult, error =>
            {
                World.Logger.Info($"The question has not arrived: {error.Error?.Message}");
                reply.SetResult(null);
            });
        if (await reply.Task is null)
        {
            Notice.Show("Support.NotSent", "sign_cross");
            return;
        }
        emailField.Value = issueDescription.Value = "";
        (letter.Active, FeedBack.Active) = (false, true);
    }
}
