/*
 * Builds the language sheet of the settings and switches between it and the main sheet, only one
 * of which is active. A tap changes the locale, and the buttons follow the locale by themselves,
 * so nothing here has to redraw them.
 */
using _Scripts.GameCore;
using Engine.Interface;
using static AnalyticManager;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The choice of the language. Each is written in its own words.</summary>
public sealed partial class SettingsPopupPanel
{
    /// <summary>
    /// The codes are compared with Texts.Current.Locale and must be spelled as it spells them.
    /// </summary>
    static readonly (string Code, string Name, Action Report)[] languages =
        [("en-US", "English", ButtonClickEvent.MainSettingsLanguageEng), ("tr-TR", "Türkçe", ButtonClickEvent.MainSettingsLanguageTr)];

    SceneObject BuildLanguages()
    {
        var sheet = Sheet(new(size.X, 696), "Settings.Language", CloseLanguageWindow, 640, -60, 250);
        for (var i = 0; i < languages.Length; i++)
        {
            var (code, name, _) = languages[i];
            var check = Icon("sign_check", 76).Tinted(Palette.Ink).Pin(new(1, 0.5f), -48, 0, 76, 76);
            var button = Button(Looks.Pale.OnPaper(), () => ChangeLanguage(code), Label(name, 56), check).Named(code);
            var face = button.Self.GetBelow<ButtonFace>()!;
            // Rows begin at 256 and 464, and the second ends at 632 of the sheet's 696; a third
            // would need a taller sheet.
            sheet.With(button.At(32, 256 + 208 * i, 920, 168).Follows(() => Texts.Current.Locale == code, isChosen =>
            {
                face.Look = (isChosen ? Looks.Sun : Looks.Pale).OnPaper();
                check.Self.Active = isChosen;
            }));
        }
        return sheet;
    }

    void OpenLanguageWindow()
    {
        (settings.Active, languageWindow.Active) = (false, true);
        ButtonClickEvent.HandleMainSettingsLanguage();
    }

    void CloseLanguageWindow() => (settings.Active, languageWindow.Active) = (true, false);

    static void ChangeLanguage(string code)
    {
        // Tapping the language already in use changes nothing and reports nothing.
        if (Texts.Current.Locale == code) return;
        LocalizationManager.Instance.ChangeLanguage(code);
        languages.First(language => language.Code == code).Report();
    }
}
