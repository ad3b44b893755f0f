/*
 * Turns the target anew in each frame from the rotation it had when it was set, plus angles that
 * are kept here and eased towards what the swipe asks for. StartTouches must be called once before
 * the first target, and SetTarget then resets the spin and tilt. Derived classes supply the curves
 * and start values, which an InventoryInspectParameters component on the target can partly
 * replace.
 */
using Korvanth.Vashmere.Controls;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Turns an item with swipes. A horizontal swipe spins it; a vertical one tilts it until the button is released.</summary>
public abstract class ItemTurning : Component
{
    private const float SpinEasing = 2;
    private const float TiltEasing = 3;

    private TouchHandler _touchHandler = null!;
    private AimingArea _aimingArea = null!;
    private Camera _camera = null!;
    private InventoryInspectParameters? _parameters;
    private Transform? _target;
    private Quaternion _baseRotation;
    private float _spinSpeed;
    private float _spinAngle;
    private float _tiltAngle;
    private float _swingAngle;

    protected abstract Curve SpeedCurve { get; }
    protected abstract Curve TiltCurve { get; }
    protected abstract float StartSpeed { get; }
    protected abstract float StartAngle { get; }

    protected void StartTouches(CanvasRect interactiveArea, AimingArea aimingArea, Camera camera)
    {
        (_aimingArea, _camera) = (aimingArea, camera);
        _touchHandler = AddComponent<TouchHandler>();
        _touchHandler.interactiveArea = interactiveArea;
        _touchHandler.RegisterZone(aimingArea);
        _touchHandler.Setup();
    }

    /// <param name="target">Null stops the turning.</param>
    public void SetTarget(Transform? target)
    {
        _target = target;
        if (target == null)
            return;
        _parameters = target.GetComponent<InventoryInspectParameters>();
        (_spinSpeed, _spinAngle) = (StartSpeed, StartAngle);
        if (_parameters != null)
        {
            _spinSpeed = _parameters.InitAngleSpeed;
            _spinAngle = _swingAngle = _parameters.InitAngle;
        }
        // The target's starting rotation must be set before this call, as OnFrame builds on this
        // value and overwrites later changes.
        _baseRotation = target.LocalRotation;
        _tiltAngle = 0;
    }

    protected override void OnFrame()
    {
        if (_target == null)
            return;
        _touchHandler.ProcessFrame();
        var swipe = _aimingArea.GetLookDelta().X;
        var travel = _aimingArea.Travel;
        var isLimited = _parameters != null && _parameters.LimitYAxis;
        var acceleration = _parameters != null ? _parameters.Acceleration : 1;

        // The curve is read with the swipe's size and the sign is put back afterwards, so one
        // curve serves both directions.
        var speed = isLimited ? 0 : SpeedCurve.Evaluate(MathF.Abs(swipe)) * Maths.Sign(swipe) * acceleration;
        // Closes a share of the gap in each frame: with a frame of 0.02 s the share is 0.04, so a
        // speed of 0 aimed at 100 becomes 4. The spin therefore builds up and fades gradually.
        _spinSpeed = Maths.Lerp(_spinSpeed, speed, SpinEasing * Time.Delta);
        _spinAngle += _spinSpeed * Time.Delta;
        _tiltAngle = Maths.Lerp(_tiltAngle, Along(TiltCurve, travel.Y), TiltEasing * Time.Delta);
        _swingAngle = Maths.Lerp(_swingAngle, isLimited ? Along(_parameters!.YAxisDeviation, travel.X) : 0, TiltEasing * Time.Delta);

        var turned = isLimited
            ? _baseRotation * Maths.AngleAxis(-_swingAngle, _camera.Transform.Up)
            : _baseRotation * Maths.AngleAxis(-_spinAngle, Vector3.UnitY);
        // The tilt is multiplied from the left, so it is applied after the turn and around the
        // camera's axis. The item thus tips towards or away from the viewer however far it has
        // spun.
        _target.Rotation = Maths.AngleAxis(_tiltAngle, _camera.Transform.Right) * turned;
    }

    private static float Along(Curve curve, float travel) => curve.Evaluate(MathF.Abs(travel)) * Maths.Sign(travel);
}
