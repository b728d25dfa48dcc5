/*
 * Scales the scope's picture once, on creation, with one scale for tablets and one for other
 * devices, and puts the two chosen sprites into its images.
 */
using Engine.Interface;

namespace WeaponSystem;

/// <summary>Fits the picture of the scope to the device.</summary>
public sealed class ScopeView : Scenelet
{
    public Image reticleImage = null!, eyePieceImage = null!;
    /// <summary>
    /// Read once in OnCreated; to change the picture later, set ReticleSprite or EyePieceSprite,
    /// which write to the images directly.
    /// </summary>
    public Engine.Graphics.Sprite? reticleSprite, eyePieceSprite;
    public SceneObject baseTransform = null!;
    public Vector3 _backgroundPhoneScale = new(2, 2, 1), _backgroundTabletScale = new(2, 2, 1);

    public Engine.Graphics.Sprite? ReticleSprite
    {
        get => reticleImage.Sprite;
        set => reticleImage.Sprite = value;
    }

    public Engine.Graphics.Sprite? EyePieceSprite
    {
        get => eyePieceImage.Sprite;
        set => eyePieceImage.Sprite = value;
    }

    protected override void OnCreated()
    {
        baseTransform.LocalScale = DeviceManager.Instance.IsTablet ? _backgroundTabletScale : _backgroundPhoneScale;
        (ReticleSprite, EyePieceSprite) = (reticleSprite, eyePieceSprite);
    }
}
