using Engine.Interface;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;

namespace GameCore.UI;

/// <summary>How many of the services are up that the menu needs, and how much of the content is here.</summary>
public sealed class LoadingBarUI : AutoSingleton<LoadingBarUI>
{
    public Slider filledBar = null!;
    public Text loadingText = null!;

    /// <summary>Where the bar is once all content has come; the services after it are quick.</summary>
    const float Fetched = 0.9f;

    ThirdPartyServiceManager _thirdPartyServiceInstance = null!;
    float reached;
    float? fetchedFrom;

    public Text LoadingText => loadingText;

    protected override void OnStart()
    {
        _thirdPartyServiceInstance = ThirdPartyServiceManager.Instance;
        _thirdPartyServiceInstance.OnServiceStartedAction += SetupLoadingBar;
        SetupLoadingBar();
    }

    protected override void OnDestroyed() => _thirdPartyServiceInstance?.OnServiceStartedAction -= SetupLoadingBar;

    void SetupLoadingBar()
    {
        var first = _thirdPartyServiceInstance.ServiceBundles[0];
        Reach((first.CurrentServiceIndex + 1f) / first.Services.Count);
    }

    public void ShowDownload(string text, float fraction)
    {
        loadingText.Value = fraction < 1 ? text : "";
        var from = fetchedFrom ??= reached;
        Reach(float.Lerp(from, Fetched, fraction));
    }

    void Reach(float value)
    {
        if (value > reached) filledBar.ValueTo(reached = value, 0.1f).RealTime();
    }
}

/// <summary>Hints for those who wait, each once.</summary>
public sealed class SplashScreenLoadingDisplay : AutoSingleton<SplashScreenLoadingDisplay>
{
    public Text textField = null!;
    public List<string> loadingTexts = [];
    public float waitTime = 4;

    int _lastShownIndex;

    public int CurrentIndex => _lastShownIndex++;

    protected override void OnStart() => StartRoutine(ShowHints());

    IEnumerator<Wait> ShowHints()
    {
        while (World.Scenes.Active.Name == SplashScreen.Name && _lastShownIndex < loadingTexts.Count)
        {
            Self.PunchScale(0.1f, 0.5f, vibrato: 5).RealTime();
            textField.Key = loadingTexts[CurrentIndex];
            yield return Wait.RealSeconds(waitTime);
        }
    }
}
