using Engine.Interface;

namespace GameCore.UI;

/// <summary>Shows how far the way to the next scene is, and a way on when it could not be gone.</summary>
public sealed class LoadingSceneController : Scenelet
{
    /// <summary>The controller of the loading scene that came last.</summary>
    public static LoadingSceneController? Instance
    {
        get => Registration<LoadingSceneController>.Current.Instance;
        set => Registration<LoadingSceneController>.Current.Instance = value;
    }

    public required Text loadingPercentageText;
    public required Slider loadingBar;
    public required Button retryButton;

    /// <summary>Says what has happened when there is no way on.</summary>
    public Text? messageText;

    /// <summary>They take turns in the same place until then.</summary>
    public ChangeInfoTexts? hints;

    public bool SceneLoaded { get; set; }

    protected override void OnCreated()
    {
        Instance?.Destroy();
        Instance = this;
        World.Scenes.Loaded += OnSceneLoaded;
    }

    protected override void OnDestroyed() => World.Scenes.Loaded -= OnSceneLoaded;

    void OnSceneLoaded(Scene scene) => SceneLoaded |= scene.Name == LoadingScene.Name;

    public void SetLoadingPercentage(float percentage)
    {
        loadingPercentageText.Value = string.Format(Texts.Current.Culture, "{0:0.00}%", percentage * 100);
        loadingBar.Value = percentage;
    }

    /// <summary>The next scene could not be loaded: lets the player try again.</summary>
    public void OfferRetry(Action retry)
    {
        retryButton.Clicked.Add(retry);
        retryButton.Self.Active = true;
        hints?.StopAllRoutines();
        if (messageText is not null) messageText.Key = "Loading.Failed";
    }
}
