using Engine.Graphics;

/// <summary>Brings back the picture quality that the player has chosen, or lets him choose another one.</summary>
public sealed class SettingsInitializer : Scenelet
{
    protected override void OnStart() => InitializeSettings();

    /// <summary>Before a choice was made, the quality for a first run is taken for one.</summary>
    public static void InitializeSettings()
    {
        var (settings, manager) = (GeneralSettingsData.Data, QualityManager.Instance);
        if (settings.QualityLevel < 0) settings.QualityLevel = (int)manager.CurrentQuality;
        else manager.CurrentQuality = Running(settings.QualityLevel);
        Show(manager.CurrentQuality);
    }

    /// <summary>The scene that runs keeps its things; all that is drawn from now on follows.</summary>
    public static void Choose(QualityType level)
    {
        GeneralSettingsData.Data.QualityLevel = (int)level;
        GeneralSettingsData.Data.Save();
        Show(QualityManager.Instance.CurrentQuality = Running((int)level));
    }

    /// <summary>Whoever asks for the best gets all that is worth its price; the last extra is for first impressions.</summary>
    static QualityType Running(int level) => (QualityType)Math.Min(level, (int)QualityType.Medium);

    /// <exception cref="ArgumentOutOfRangeException">There is no such quality.</exception>
    public static void Show(QualityType quality) => Stage.Of(World.Current).Quality = quality switch
    {
        QualityType.Low => QualityTier.Low,
        QualityType.Medium => QualityTier.Medium,
        QualityType.High => QualityTier.High,
        _ => throw new ArgumentOutOfRangeException(nameof(quality), quality, "There is no such quality."),
    };
}
