using System.Globalization;
using Engine.Interface;
using static Game.Look.Widgets;

namespace PopupSystem;

/// <summary>Asks whether so much may be fetched, and then shows how far it is.</summary>
public sealed class DownloaderInfoPanel : APopupPanel
{
    public const string Key = "DownloaderInfoPopup";

    public static int byteToMbMultiplier => AddressableDownloader.byteToMbMultiplier;

    ModifiedButton _okButton = null!;
    public Text text = null!, statusText = null!, percentText = null!;
    public float downloadSize;
    public Slider filledImage = null!;
    public SceneObject filledBar = null!;

    public ModifiedButton OkButton => _okButton;

    public static SceneObject Build()
    {
        var (question, status) = (Body(""), Body(""));
        var bar = Bar(0, "", Looks.SunFill, out var percent);
        var popup = new DownloaderInfoPanel
        {
            text = question, statusText = status, percentText = percent, filledImage = bar, filledBar = bar.Sized(640, 56).Self.Hidden(),
        };
        status.Self.Hidden();
        popup._okButton = Button("Download.Yes", Looks.Sun, popup.DownloadPermission).Named("Download").Sized(460, 128);
        popup._okButton.closeType = ButtonCloseType.None;
        return Popup(popup, new(880, 700), Icon("sign_download", 120).Tinted(Palette.Own), Heading("Download.Title"), question, status, bar, popup._okButton);
    }

    public override void OnOpenPanel()
    {
        downloadSize = AddressableDownloader.Instance!.DownloadSize / byteToMbMultiplier;
        if (Vars is [string words, ..]) text.Localized = new(words) { ["SIZE"] = downloadSize.ToString("0.00", Texts.Current.Culture) };
    }

    public override void OnClosePanel() { }

    protected override void OnUpdate() => DownloadingStatus();

    public void DownloadPermission()
    {
        CommonSettingsManager.CommonSettingsInstance.AllowDownloads = true;
        CommonSettingsManager.Instance.SaveCommonSettings();
    }

    public void DownloadingStatus()
    {
        var downloader = AddressableDownloader.Instance!;
        var isRunning = downloader.IsDownloading || AddressableDownloader.DownloadPermission; // the line is asked first
        (filledBar.Active, statusText.Self.Active, OkButton.Self.Active, text.Self.Active) = (isRunning, isRunning, !isRunning, !isRunning);
        if (!isRunning) return;
        var status = downloader.DownloadPercent;
        statusText.Localized = new("Download.Status")
        {
            ["HERE"] = status.Downloaded / byteToMbMultiplier, ["ALL"] = status.Total / byteToMbMultiplier,
        };
        filledImage.Value = status.Fraction;
        percentText.Value = string.Format(CultureInfo.InvariantCulture, "%{0:0.00}", status.Fraction * 100);
    }
}
