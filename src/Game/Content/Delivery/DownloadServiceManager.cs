using ThirdPartyServiceSystem;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;

namespace GameCore.AdressableManagement;

/// <summary>Nobody leaves the splash before the content is here that the menu needs.</summary>
public sealed class DownloadServiceManager : AThirdPartyServiceController
{
    public override ServiceFailProtocol GetServiceFailProtocol() => ServiceFailProtocol.BlockGame;

    public override void StartService()
    {
        CustomServerLogger.Log("Service Started: Download Service");
        _ = Download();
    }

    async Task Download()
    {
        var (isServer, downloader) = (ThirdPartyServiceManager.IsOnServerMode, AddressableAssetDownloader.Instance!);
        if (!isServer) AnalyticManager.AddressableEvent.HandleSplashContentDownloadStart();
        try
        {
            await (isServer ? downloader.LoadServerContent() : downloader.DownloadSplashContent());
            CurrentServiceState = ServiceState.Connected;
        }
        catch (Exception error)
        {
            if (error.GetBaseException() is NoRoomException)
            {
                var needed = await downloader.GetDownloadSizeByLabel(downloader.SplashLabels.References[0]) + RemotePacks.Spare;
                ServiceError.Instance.ExplainNoRoom((needed >> 20) + 1);
            }
            OnServiceFail(error.Message);
            CurrentServiceState = ServiceState.Failed;
        }
        if (!isServer) AnalyticManager.AddressableEvent.HandleSplashContentDownloadEnd();
    }

    public override void OnServiceFail(string serviceError) => Log.Info($"Download Service Manager Failed: {serviceError}");
    public override void OnServiceConnect() => Log.Info("Download Service Manager Succeded");
}
