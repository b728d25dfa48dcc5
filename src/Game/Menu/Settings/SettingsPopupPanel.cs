using Engine.Interface;
using GameCore.ProfileSystem;
using NotificationSystem;
using PopupSystem;
using VersionSystem;
using VlnLoginService;
using static AnalyticManager;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Sound, reminders, picture and language, which act at once; and the ways to what concerns the player's account.</summary>
public sealed partial class SettingsPopupPanel : APopupPanel
{
    public const string Key = "SettingsPopup";
    const string Mech = "pictures/cards/mini_mech";
    const float Silence = 0.001f;

    public static readonly string[] Needs = [Mech];

    static readonly Vector2 size = new(984, 1544);
    static readonly Gradient violet = new(Looks.Violet.Top, Looks.Violet.Bottom);

    readonly Toggle musicToggle, soundsToggle, remindersToggle;
    readonly Slider musicSlider, soundsSlider;
    readonly Tabs quality;
    readonly ModifiedButton linkAccountButton;
    readonly Text playerIDText = Label("", 32, Letters.Soft), linkText = Label("Settings.Link", 56);
    readonly SceneObject linkGift = Plate(new(Color.White.Fade(0.82f), 32), new LineLayout { Margins = new(20, 0, 32, 0), Spacing = 12 },
        Icon("gem_plain", 76), Label($"+{GameTables.Current.NewPlayer.LinkedAccount.Gems}", 50)).Named("Gift").Sized(230, 104);
    readonly SceneObject settings, languageWindow;
    readonly SceneObject? linkYourAccountAlertIcon;
    bool isShowing;

    SettingsPopupPanel()
    {
        (musicSlider, soundsSlider) = (Slider(1, SliderMusic), Slider(1, SliderSounds));
        (musicToggle, soundsToggle) = (Toggle(true, isOn => SwitchMusic(isOn)), Toggle(true, isOn => SwitchSounds(isOn)));
        remindersToggle = Toggle(true, SwitchReminders);
        quality = Tabs(ToggleQuality, "Settings.Low", "Settings.Medium", "Settings.High");
        linkAccountButton = Button(Looks.Sun.OnPaper(), OnLinkYourAccountButtonClicked, linkText, linkGift.Pin(new(1, 0.5f), -32, 0))
            .With(MainPanel.Mark(out linkYourAccountAlertIcon)).Named("Link");
        settings = BuildSettings();
        languageWindow = BuildLanguages().Hidden();
        settings.LocalScale = languageWindow.LocalScale = new(Portraits.PageScale);
        Layer(Key, this, settings, languageWindow);
    }

    public static SceneObject Build() => new SettingsPopupPanel().Self;

    /// <summary>Without reminders, or without the way to other accounts, the sheet ends earlier.</summary>
    SceneObject BuildSettings() => Sheet(size - new Vector2(0, Shorter), "Settings.Title", ClosePopup, 560, -116, 312,
        Volume("sign_note", "Settings.Music", musicSlider, musicToggle).At(32, 240, 920, 128),
        Volume("sign_sound", "Settings.Sounds", soundsSlider, soundsToggle).At(32, 384, 920, 128),
        Reminders.Current.CanBeShown ? Line("sign_bell", "Settings.Reminders", remindersToggle).At(32, 528, 920, 128) : null,
        Label("Settings.Graphics", 40).Pin(new(0, 1), 64, Higher - 710),
        quality.At(292, 694 - Higher, 660, 92),
        Label("Settings.Language", 40).Pin(new(0, 1), 64, Higher - 846),
        Button(Looks.Pale.OnPaper(), OpenLanguageWindow,
            Row(20, Icon("sign_globe", 52).Tinted(Palette.Ink), Label("Language.Own", 40))).Named("Language").At(292, 820 - Higher, 660, 104),
        Way("podium", "Settings.Ranking", OpenLeaderboardPopup, 0), Way("wallet", "Settings.Wallet", ConnectWallet, 1),
        Way("letter", "Settings.Support", OpenSupportPopup, 2), Way("star", "Settings.Rate", OnClickRateUsButton, 3),
        LoginManager.KnowsOtherAccounts ? linkAccountButton.At(32, 1224 - Higher, 920, 168) : null,
        Row(16,
            playerIDText,
            IconButton("sign_copy", Looks.Pale.OnPaper(), CopyId, 64).Tinted(Palette.SoftInk).Named("CopyId"))
            .Pin(new(0, 1), 48, Shorter - 1428),
        Label($"v{VersionSettings.Instance.Own}", 32, Letters.Soft).Pin(new(1, 1), -48, Shorter - 1436));

    static float Higher => Reminders.Current.CanBeShown ? 0 : 144;
    static float Shorter => Higher + (LoginManager.KnowsOtherAccounts ? 0 : 184);

    static SceneObject Sheet(Vector2 size, string title, Action close, float x, float y, float width, params ReadOnlySpan<IScenePart?> parts) =>
        HeadedPaper(size, 208, new(Head(violet)), new(748, 125), close,
            Title(title, Letters.Light).Pin(new(0, 1), 40, -52), Picture(Mech).At(x, y, width, width)).With(parts);

    static SceneObject Line(string icon, string name, Toggle toggle) => Plate(Looks.Tint,
        Icon(icon, 60).Tinted(Palette.Ink).Pin(new(0, 0.5f), 32, 0, 60, 60), Label(name, 40).Pin(new(0, 0.5f), 112),
        toggle.Pin(new(1, 0.5f), -24, 0, 160, 88)).Named(name);

    static SceneObject Volume(string icon, string name, Slider slider, Toggle toggle) =>
        Line(icon, name, toggle).With(slider.Pin(new(0, 0.5f), 320, 0, 350, 88));

    static ModifiedButton Way(string icon, string name, Action open, int place)
    {
        var words = Label(name, 32);
        words.MinFontSize = 24;
        return Button(Looks.Pale.OnPaper(), open, Icon($"{icon}_plain", 92).Pin(new(0.5f, 1), 0, -10, 92, 92), words.Pin(new(0.5f, 0), 0, 14, 200, 44))
            .Named(name).At(32 + 234 * place, 992 - Higher, 218, 184);
    }

    // ---- Opening and closing ----

    public override void OnOpenPanel()
    {
        var (audio, data) = (AudioManager.Instance, GeneralSettingsData.Data);
        isShowing = true; // nothing of this is the player's doing
        (musicSlider.Value, soundsSlider.Value) = (audio.MusicVolume, audio.SFXVolume);
        (musicToggle.IsOn, soundsToggle.IsOn) = (data.MusicIsOn, data.OtherSoundsIsOn);
        remindersToggle.IsOn = NotificationPermission.Answer != PermissionAnswer.Denied;
        quality.Chosen = Math.Max(0, data.QualityLevel);
        isShowing = false;
        playerIDText.Value = ProfileManager.Instance.MyProfileInfo is { } me ? $"ID {me.UserID}" : "";
        var isLinked = LoginManager.Instance is { HasLogin: true };
        linkText.Localized = new(isLinked ? "AccountLinked" : "Settings.Link");
        linkText.Pin(new(isLinked ? 0.5f : 0, 0.5f), isLinked ? 0 : 60);
        linkGift.Active = linkAccountButton.IsAvailable = !isLinked;
        linkYourAccountAlertIcon!.Active = AlertController.GetSettingsAlertIconStatus();
        CloseLanguageWindow();
    }

    public override void OnClosePanel() => GeneralSettingsData.Data.Save();

    void CopyId()
    {
        Clipboard.Current.Text = playerIDText.Value.Replace("ID ", "", StringComparison.Ordinal);
        Notice.Show("Wallet.Copied");
    }

    // ---- Sound and picture ----

    void SliderMusic(float share)
    {
        if (isShowing) return;
        var (data, isOn) = (GeneralSettingsData.Data, share > Silence);
        (data.MusicIsOn, data.MusicVolume) = (isOn, share);
        AudioManager.Instance.ChangeMusicVolume(share);
        Follow(musicToggle, isOn);
    }

    void SliderSounds(float share)
    {
        if (isShowing) return;
        var (data, isOn) = (GeneralSettingsData.Data, share > Silence);
        (data.OtherSoundsIsOn, data.OtherSoundVolume) = (isOn, share);
        AudioManager.Instance.ChangeSoundVolume(share);
        Follow(soundsToggle, isOn);
    }

    /// <summary>The switch shows what the slider has done, and doesn't act on it.</summary>
    void Follow(Toggle toggle, bool isOn)
    {
        isShowing = true;
        toggle.IsOn = isOn;
        isShowing = false;
    }

    void SwitchMusic(bool isOn)
    {
        if (isShowing) return;
        Switch(musicSlider, isOn, ref GeneralSettingsData.Data.MusicVolumeWhenOn);
        if (isOn) ButtonClickEvent.HandleMainSettingsMusicOn();
        else ButtonClickEvent.HandleMainSettingsMusicOff();
    }

    void SwitchSounds(bool isOn)
    {
        if (isShowing) return;
        Switch(soundsSlider, isOn, ref GeneralSettingsData.Data.OtherSoundVolumeWhenOn);
        if (isOn) ButtonClickEvent.HandleMainSettingsSoundOn();
        else ButtonClickEvent.HandleMainSettingsSoundOff();
    }

    static void Switch(Slider slider, bool isOn, ref float volume)
    {
        if (!isOn && slider.Value > Silence) volume = slider.Value;
        slider.Value = isOn ? volume : 0;
    }

    void ToggleQuality(int level)
    {
        if (isShowing || level == GeneralSettingsData.Data.QualityLevel) return;
        SettingsInitializer.Choose((QualityType)level);
        Action[] events =
        [
            ButtonClickEvent.HandleMainSettingsGraphicsLow,
            ButtonClickEvent.HandleMainSettingsGraphicsMedium,
            ButtonClickEvent.HandleMainSettingsGraphicsHigh,
        ];
        events[level]();
    }

    void SwitchReminders(bool isOn)
    {
        if (!isShowing) NotificationPermission.Decide(isOn);
    }

    // ---- Ways ----

    public void OnLinkYourAccountButtonClicked()
    {
        ButtonClickEvent.HandleMainSettingsAccountLink();
        ClosePopup();
        AddressableManager.LoadAddressableScene("SignIn");
    }

    public void ConnectWallet() => WalletSceneController.Open(Key);

    public void OpenLeaderboardPopup() => Open(LeaderBoardPanel.Key);

    public void OpenSupportPopup()
    {
        ButtonClickEvent.HandleMainSettingsSupport();
        Open(SupportPopup.Key);
    }

    public void OnClickRateUsButton() => _ = PopupManager.Show<RateUsPopup>(RateUsPopup.Key);

    void Open(string popup)
    {
        ClosePopup();
        _ = PopupManager.Show<APopupPanel>(popup);
    }
}
