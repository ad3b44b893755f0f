/*
 * Feeds the shared turning code with curves and start values from the settings asset, and with the
 * touch area set on this component. Init must run before an item is given to SetTarget, because
 * the start speed and angle are read from the settings at that moment.
 */
using Korvanth.Vashmere.Controls;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Turns the item that <see cref="InspectManager2"/> shows.</summary>
public sealed class InspectRotation2 : ItemTurning
{
    [Field]
    private CanvasRect _interactiveArea = null!;

    [Field]
    private AimingArea _aimingArea = null!;

    [Field]
    private Camera _camera = null!;

    private InspectSettings _settings = null!;

    protected override Curve SpeedCurve => _settings.RotationYSpeedCurve;
    protected override Curve TiltCurve => _settings.RotationXDeviationCurve;
    protected override float StartSpeed => _settings.InitYAngleSpeed;
    protected override float StartAngle => _settings.InitYAngle;

    public void Init(InspectSettings settings)
    {
        _settings = settings;
        StartTouches(_interactiveArea, _aimingArea, _camera);
    }

    public void SetTarget(InspectItem item) => SetTarget(item.ItemTransform);
}
