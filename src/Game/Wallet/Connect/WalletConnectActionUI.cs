using Engine.Interface;
using Game.Wallet;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

/// <summary>The steps from a chosen wallet to a proven one: connected, signed, ready.</summary>
public sealed class WalletConnectActionUI : AutoSingleton<WalletConnectActionUI>
{
    const float Size = 136;

    static readonly (string Words, string Icon)[] steps = [("Wallet.Connected", "sign_link"), ("Wallet.Sign", "sign_pencil"), ("Wallet.Ready", "sign_star")];

    public static new WalletConnectActionUI? Instance => Registration<WalletConnectActionUI>.Current.Instance;

    /// <summary>The colours of the known wallets, as of rarities, and of one that is not known.</summary>
    public static readonly int[] Faces = [4, 5, 2, 3, 0, 1, 0];

    public static int Unknown => Faces.Length - 1;

    /// <summary>Stands for the wallet: its letter, on a face for each that is known; the last one is nobody's.</summary>
    readonly Text logoLetter = Label("?", 160, Letters.Light).Stretch();
    readonly Shape logoImage = new(WalletLook.Face(0, 90));
    readonly ShapeLook[] logoImages = [.. Faces.Select(static rarity => WalletLook.Face(rarity, 90) with { Rim = Color.White, RimWidth = 12 })];

    /// <summary>What is next, and what is done.</summary>
    readonly SceneObject[] stepImage, stepCheckImage;
    readonly Slider stepLine = Bar(0, "", Looks.LeafFill);

    public WalletConnectActionUI()
    {
        stepImage = [.. steps.Select(static step => WalletLook.Disc(Looks.Sky, step.Icon, Size).Hidden())];
        stepCheckImage = [.. steps.Select(static _ => WalletLook.Disc(Looks.Leaf, "sign_check", Size).Hidden())];
        Begin();
        Layer("Steps", this, WalletLook.Halo(192), Layer("Logo", logoImage, logoLetter,
            WalletLook.Logo(static () => WalletConnect.Instance?.SelectedWallet?.Largest, 78).Stretch(12)).At(400, 328, 280, 280),
            stepLine.At(290, 879, 500, 42))
            .With([.. steps.Select((step, i) => Layer(step.Words, WalletLook.Disc(Looks.Off, step.Icon, Size), stepImage[i], stepCheckImage[i],
                Label(step.Words, Letters.Button, Letters.Outlined).Pin(new(0.5f), 0, -Size / 2 - 44)).At(152 + 320 * i, 832, Size, Size))]);
    }

    public void SetLogoImage(int index)
    {
        logoImage.Look = logoImages[index];
        if (WalletConnect.Instance?.SelectedWallet is { } wallet) logoLetter.Value = wallet.name[..1];
    }

    /// <summary>Nothing is done yet.</summary>
    public void Begin()
    {
        for (var i = 0; i < steps.Length; i++) (stepImage[i].Active, stepCheckImage[i].Active) = (i == 0, false);
        stepLine.Value = 0;
    }

    public void OnCompleteConnect() => Complete(0);
    public void OnCompleteSing() => Complete(1);

    void Complete(int step)
    {
        (stepImage[step].Active, stepCheckImage[step].Active) = (false, true);
        stepCheckImage[step].PunchScale(0.3f, 0.35f, 2);
        stepLine.Run(() => stepLine.Value, (step + 1) / 2f, 0.5f, at => stepLine.Value = at, Ease.OutCubic).RealTime();
        stepImage[step + 1].Active = true;
    }
}
