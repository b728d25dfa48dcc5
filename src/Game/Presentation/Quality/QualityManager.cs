/// <summary>The quality that scenes are set up for.</summary>
public sealed class QualityManager : ScriptableSingleton<QualityManager>
{
    /// <summary>Before the player has chosen, the one for a first run.</summary>
    public QualityType CurrentQuality = QualityType.High;
}
