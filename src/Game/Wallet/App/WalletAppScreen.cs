using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Game.Wallet;

/// <summary>What the wallet program shows: whose it is, and the question that waits.</summary>
sealed class WalletAppScreen
{
    readonly Text state = Label("", 40, Letters.Outlined), question = Heading(""), details = Body("");
    readonly SceneObject sheet = Layer("Question").Hidden();

    public Text Address { get; } = Label("", 28, Letters.Light);

    public SceneObject Build(WalletApp app)
    {
        (state.Align, details.Align, question.Align, question.Wraps, question.MinFontSize) = (TextAlign.Center, TextAlign.Center, TextAlign.Center, true, 32);
        sheet.With(Plate(Looks.Paper, question.At(48, 40, 888, 120), WalletLook.Reading(details).At(48, 176, 888, 400)).At(48, 760, 984, 620),
            Button("WalletApp.Refuse", Looks.Pale, () => app.Decide(false)).Named("Refuse").At(48, 1440, 470, 172),
            Button("WalletApp.Approve", Looks.Sun, () => app.Decide(true)).Named("Approve").At(562, 1440, 470, 172));
        return WalletLook.Page(app, WalletLook.Halo(40), WalletLook.Title("WalletApp.Title", 32), Picture(WalletLook.Wallet).At(340, 136, 400, 400),
            Plate(Looks.Dusk, Address.Stretch(new Margins(20, 0))).At(90, 580, 900, 92), state.At(60, 900, 960, 200), sheet);
    }

    public void Ask(LocalizedText words, string why) =>
        (question.Localized, details.Value, state.Self.Active, sheet.Active) = (words, why, false, true);

    public void Say(string words)
    {
        if (state.IsDestroyed) return;
        (state.Localized, state.Self.Active, sheet.Active) = (new(words), true, false);
    }
}
