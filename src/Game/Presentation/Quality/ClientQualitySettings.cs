namespace _Scripts.GameCore.Multiplayer;

/// <summary>
/// Tells the stage how much the device can afford. Only the best quality has the last layer of the picture.
/// </summary>
public sealed class ClientQualitySettings : Scenelet
{
    public Scenelet? ppLayer;

    protected override void OnCreated()
    {
        var quality = QualityManager.Instance.CurrentQuality;
        SettingsInitializer.Show(quality);
        if (ppLayer.Exists()) ppLayer.Enabled = quality == QualityType.High;
    }
}
