/*
 * Feeds the shared turning code with curves and start values from its own fields, while the caller
 * passes the touch area and camera to Setup. Setup has to come before a target is set, because
 * each frame with a target uses the touch handler that Setup creates.
 */
using Korvanth.Vashmere.Controls;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Turns an object on a screen without an <see cref="InspectManager2"/>.</summary>
public sealed class InventoryInspector : ItemTurning
{
    private static readonly int _fadeOut = Animator.Hash("FadeOut");

    /// <summary>Fades out the panel that covers the object while it loads.</summary>
    [Field]
    private Animator? _frontPanelAnimator;

    [Field]
    private Curve _targetYSpeedCurve = new();

    [Field]
    private Curve _targetXDeviationCurve = new();

    [Field]
    private float _initYAngleSpeed;

    [Field]
    private float _initYAngle;

    protected override Curve SpeedCurve => _targetYSpeedCurve;
    protected override Curve TiltCurve => _targetXDeviationCurve;
    protected override float StartSpeed => _initYAngleSpeed;
    protected override float StartAngle => _initYAngle;

    public void Setup(CanvasRect interactiveArea, AimingArea aimingArea, Camera camera) =>
        StartTouches(interactiveArea, aimingArea, camera);

    /// <summary>
    /// Does nothing on a screen that has no covering panel.
    /// </summary>
    public void PlayFadeOut()
    {
        if (_frontPanelAnimator != null)
            _frontPanelAnimator.SetTrigger(_fadeOut);
    }
}
