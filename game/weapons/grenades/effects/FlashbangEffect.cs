namespace Korvanth.Vashmere.Weapons;

/// <summary>How a flash blinds: by where one looked, and how near it was.</summary>
public sealed class FlashbangEffect
{
    /// <summary>The explosion blinds.</summary>
    [Field]
    private bool _enabled;

    [Field]
    private Texture? _texture;

    [Field]
    private CurveByAngle[] _curvesByAngle = [];

    [Field]
    private Curve _distanceMultiplierCurve = Curve.One;

    [Field]
    private float _screenShotMultiplier = 1;

    public bool Enabled => _enabled;
    public Texture? Texture => _texture;

    /// <summary>From the smallest angle to the largest; the first that reaches counts.</summary>
    public CurveByAngle[] CurvesByAngle => _curvesByAngle;

    /// <summary>How strong it is, from the flash (0) to the edge (1).</summary>
    public Curve DistanceMultiplierCurve => _distanceMultiplierCurve;

    /// <summary>Of what one still sees of the last moment, against the white before it.</summary>
    public float ScreenShotMultiplier => _screenShotMultiplier;
}

/// <summary>How the sight comes back to somebody who looked in a certain direction.</summary>
public sealed class CurveByAngle
{
    [Field]
    private float _angle;

    [Field]
    private Curve _curve = Curve.One;

    [Field]
    private float _duration = 1;

    /// <summary>Degrees beside the flash at most.</summary>
    public float Angle => _angle;

    /// <summary>How white it is, from the flash (0) to the end (1).</summary>
    public Curve Curve => _curve;

    /// <summary>Seconds.</summary>
    public float Duration => _duration;
}
