using Engine.Graphics;

namespace WeaponSystem;

/// <summary>The view through the scope: the rifle's own parts hide, or they would stand in it.</summary>
public partial class SniperRifle
{
    public SceneObject zoomedViewCanvas = null!, scopeViewImage = null!;

    /// <summary>It sits on the rifle and looks where the main view does, whichever view is shown just now.</summary>
    public VirtualCamera scopeCamera = null!;

    public ScopeView? ScopeView;
    public List<MeshRenderer> scopeRenderer = [];
    public MeshRenderer sniperBody = null!;
    public SceneObject breechRenderer = null!, bulletHolder = null!;
    public Vector3 _vibratoForce = new(3);

    VirtualCamera _vCam = null!;

    /// <summary>The bolt is worked with an eye at the scope.</summary>
    protected override bool HindersZoom => (IsReloading && !_isUsingChamberCycle) || _inBulletCamera;

    public override void ZoomIn()
    {
        if (_isOnZoomCoolDown || _inBulletCamera || LockZoom) return;
        IsZoomedIn = true;
        _vCam.Enabled = false;
        scopeCamera.Enabled = true;
        Delay(0, DoZoomIn);
    }

    void DoZoomIn()
    {
        if (!IsZoomedIn) return; // it was only a blink
        zoomedViewCanvas.Active = true;
        scopeViewImage.PunchRotation(_vibratoForce, 0.5f, vibrato: 5, elasticity: 2);
        ShowRifle(false);
        scopeCamera.FieldOfView = ZoomedView;
        CrosshairController.Instance.SetCrosshairImagesDisabled();
    }

    public override void ZoomOut()
    {
        if (!IsZoomedIn) return;
        IsZoomedIn = false;
        _vCam.Enabled = true;
        scopeCamera.Enabled = false;
        zoomedViewCanvas.Active = false;
        ShowRifle(true);
        base.ZoomOut();
    }

    void ShowRifle(bool isSeen)
    {
        sniperBody.Enabled = isSeen;
        foreach (var part in scopeRenderer)
            if (part.Exists()) part.Enabled = isSeen;
        breechRenderer.Active = bulletHolder.Active = isSeen;
    }
}
