using Engine.Graphics;

namespace _Scripts.GameCore.Multiplayer;

/// <summary>
/// Tells the stage how much the device can afford. Only the best quality has the finish of the picture.
/// </summary>
public sealed class ClientQualitySettings : Scenelet
{
    public PostProcessing? ppLayer;

    protected override void OnCreated()
    {
        var quality = QualityManager.Instance.CurrentQuality;
        Stage.Of(World).Quality = quality switch
        {
            QualityType.Low => QualityTier.Low,
            QualityType.Medium => QualityTier.Medium,
            QualityType.High => QualityTier.High,
            _ => throw new ArgumentOutOfRangeException(nameof(quality), quality, "There is no such quality."),
        };
        if (ppLayer.Exists()) ppLayer.Enabled = quality == QualityType.High;
    }
}
