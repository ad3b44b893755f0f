namespace Korvanth.Vashmere.Weapons;

/// <summary>The first-person view while aiming through a gun's sight: the camera position, and the movement of the sight.</summary>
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
    public float AimingEndDuration => _aimingEndDuration;

    /// <summary>The camera's offset while aiming.</summary>
    public TransformTR CameraNrearedTR => _cameraNrearedTR;
    public TransformTR CameraNrearedTRClassic => _cameraNrearedTRClassic;
    public Curve CameraTRNearingCurve => _cameraTRNearingCurve;
    public Curve CameraFovNearingCurve => _cameraFOVNearingCurve;

    /// <summary>In degrees.</summary>
    public float DefaultFov => _defaultFOV;
    public float AimingFov => _aimingFOV;

    /// <summary>The progress at which the sight and its lens are hidden and shown.</summary>
    public float SightDisbleNt => _sightDisbleNT;
    public float SightEnableNt => _sightEnableNT;
    public float SightLenseDisbleNt => _sightLenseDisbleNT;
    public float SightLenseEnableNt => _sightLenseEnableNT;

    /// <summary>The frequency and strength of the sway, over the player's speed.</summary>
    public Curve ShakeAnimationSpeedCurve => _shakeAnimationSpeedCurve;
    public Curve ShakeAnimationMultCurve => _shakeAnimationMultCurve;

    /// <summary>In centimetres.</summary>
    public Curve XAxisShakeAnimationCurve => _xAxisShakeAnimationCurve;
    public Curve YAxisShakeAnimationCurve => _yAxisShakeAnimationCurve;

    /// <summary>Centimetres by which the sight lags behind, over the speed of the turning view.</summary>
    public Curve RotationDeviationCurve => _rotationDeviationCurve;

    /// <summary>In centimetres, over the seconds since the last shot.</summary>
    public Curve XAxisShotAnimationCurve => _xAxisShotAnimationCurve;
    public Curve YAxisShotAnimationCurve => _yAxisShotAnimationCurve;
    public Curve ZAxisShotAnimationCurve => _zAxisShotAnimationCurve;
    public float TransitionOffset => _transitionOffset;
    public float TransitionDuration => _transitionDuration;
}
