namespace Korvanth.Vashmere.Weapons;

/// <summary>How aiming through a gun's sight looks: where the camera goes, and how the sight sways and recoils.</summary>
public sealed class GunSightViewParameters
{
    [Field]
    private float _aimingStartDuration = 0.17f;

    [Field]
    private float _aimingEndDuration = 0.15f;

    [Field]
    private TransformTR _cameraNrearedTR = new();

    [Field]
    private TransformTR _cameraNrearedTRClassic = new();

    [Field]
    private Curve _cameraTRNearingCurve = new();

    [Field]
    private Curve _cameraFOVNearingCurve = new();

    [Field]
    private float _defaultFOV = 45;

    [Field]
    private float _aimingFOV = 30;

    [Field]
    private float _sightDisbleNT;

    [Field]
    private float _sightEnableNT;

    [Field]
    private float _sightLenseDisbleNT;

    [Field]
    private float _sightLenseEnableNT;

    [Field]
    private Curve _shakeAnimationSpeedCurve = new();

    [Field]
    private Curve _shakeAnimationMultCurve = new();

    [Field]
    private Curve _xAxisShakeAnimationCurve = new();

    [Field]
    private Curve _yAxisShakeAnimationCurve = new();

    [Field]
    private Curve _rotationDeviationCurve = new();

    [Field]
    private Curve _xAxisShotAnimationCurve = new();

    [Field]
    private Curve _yAxisShotAnimationCurve = new();

    [Field]
    private Curve _zAxisShotAnimationCurve = new();

    [Field]
    private float _transitionOffset;

    [Field]
    private float _transitionDuration = 0.1f;

    /// <summary>In seconds.</summary>
    public float AimingStartDuration => _aimingStartDuration;

    /// <summary>The time in which the gun is lowered again, in seconds.</summary>
    public float AimingEndDuration => _aimingEndDuration;

    /// <summary>The position of the camera while aiming, relative to its normal position.</summary>
    public TransformTR CameraNrearedTR => _cameraNrearedTR;
    public TransformTR CameraNrearedTRClassic => _cameraNrearedTRClassic;
    public Curve CameraTRNearingCurve => _cameraTRNearingCurve;
    public Curve CameraFovNearingCurve => _cameraFOVNearingCurve;

    /// <summary>In degrees.</summary>
    public float DefaultFov => _defaultFOV;

    /// <summary>The field of view while aiming, in degrees.</summary>
    public float AimingFov => _aimingFOV;

    /// <summary>The progress of aiming, from 0 to 1, at which the sight and its lens are hidden or shown again.</summary>
    public float SightDisbleNt => _sightDisbleNT;
    public float SightEnableNt => _sightEnableNT;
    public float SightLenseDisbleNt => _sightLenseDisbleNT;
    public float SightLenseEnableNt => _sightLenseEnableNT;

    /// <summary>The frequency of the sway by the player's speed. The curves below give its strength.</summary>
    public Curve ShakeAnimationSpeedCurve => _shakeAnimationSpeedCurve;
    public Curve ShakeAnimationMultCurve => _shakeAnimationMultCurve;

    /// <summary>In centimetres.</summary>
    public Curve XAxisShakeAnimationCurve => _xAxisShakeAnimationCurve;
    public Curve YAxisShakeAnimationCurve => _yAxisShakeAnimationCurve;
    public VectorCurve ShakeAnimation => field ??= new() { x = XAxisShakeAnimationCurve, y = YAxisShakeAnimationCurve };

    /// <summary>How far the sight lags behind, in centimetres, by how fast the view turns.</summary>
    public Curve RotationDeviationCurve => _rotationDeviationCurve;

    /// <summary>In centimetres, by the time since the last shot in seconds.</summary>
    public Curve XAxisShotAnimationCurve => _xAxisShotAnimationCurve;
    public Curve YAxisShotAnimationCurve => _yAxisShotAnimationCurve;
    public Curve ZAxisShotAnimationCurve => _zAxisShotAnimationCurve;
    public VectorCurve ShotAnimation =>
        field ??= new()
        {
            x = XAxisShotAnimationCurve,
            y = YAxisShotAnimationCurve,
            z = ZAxisShotAnimationCurve,
        };
    public float TransitionOffset => _transitionOffset;

    /// <summary>The time in seconds in which the movement of a shot replaces that of the shot before.</summary>
    public float TransitionDuration => _transitionDuration;
}
