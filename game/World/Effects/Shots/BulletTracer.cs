/*
 * Moves one pooled tracer mesh along the path of a shot. Initialize must run first, because the
 * other methods use the renderer and parameters it stores. Launch works out the path, scale and
 * speed, Tick then advances and stretches the mesh until it arrives, and Deactivate hides it and
 * returns it to BulletTraceEmitter.
 */
namespace Korvanth.Vashmere.Effects;

/// <summary>A tracer that flies from the muzzle to where the bullet stops. The position of its object is the front end.</summary>
public sealed class BulletTracer : Component
{
    /// <summary>The length of the tracer's mesh in metres.</summary>
    private const float StartLenght = 0.5395f;
    private const float Arrived = 0.001f;
    /// <summary>
    /// The scale curves are read in units of 100 metres: after 50 metres they are evaluated at 0.5.
    /// </summary>
    private const float DistanceUnit = 100;

    private MeshRenderer _renderer = null!;
    private BulletTraceEffectParams _params = null!;
    private TracerParams _tracerParams = null!;
    private Material _material = null!;
    private Curve _scaleCurveXY = Curve.One;
    private Curve _scaleCurveZ = Curve.One;
    private Vector3 _startPoint;
    private Vector3 _endPoint;
    private Vector3 _direction;
    private Vector3 _baseScale;
    private float _length;
    private float _speed;
    private bool _isActive;

    public void Initialize(BulletTraceEffectParams parameters)
    {
        _renderer = this.GetRequireComponent<MeshRenderer>();
        _params = parameters;
    }

    public void Launch(Vector3 origin, Vector3 target, BulletTraceType traceType, bool thirdPerson, bool throughSight)
    {
        // A type without parameters shows no tracer, but this one was already dequeued and must go
        // back to the pool.
        if (_params.GetTracerParams(traceType) is not { } tracerParams)
        {
            Deactivate();
            return;
        }
        _tracerParams = tracerParams;
        SetMaterial(tracerParams.Material);
        var (xy, z, speed, offset) = thirdPerson
            ? (_params.ScaleXYTps, _params.ScaleZTps, _params.SpeedTps, _params.OffsetTps)
            : (_params.ScaleXY, _params.ScaleZ, _params.Speed, _params.Offset);
        (_scaleCurveXY, _scaleCurveZ) = thirdPerson
            ? (_params.TracingScaleXYTps, _params.TracingScaleZTps)
            : (_params.TracingScaleXY, _params.TracingScaleZ);
        (xy, z, _speed) = (xy * tracerParams.ScaleXYMult, z * tracerParams.ScaleZMult, speed * tracerParams.SpeedMult);
        if (throughSight && !thirdPerson)
            (xy, z, _speed) = (xy * _params.collimatorXYMult, z * _params.collimatorZMult, _speed * _params.collimatorSpeedMult);
        Transform.LocalScale = _baseScale = new(xy, xy, z);

        _direction = Maths.Normalize(target - origin);
        // The position is the front end, so it starts a whole mesh length ahead and the tail
        // begins at the offset from the muzzle. With z 2 and a total offset of 0.5, lead is 1.079
        // + 0.5 = 1.579 metres.
        var lead = z * StartLenght + offset * tracerParams.OffsetMult;
        (_startPoint, _endPoint) = (origin + _direction * lead, target);
        _length = Vector3.Distance(_startPoint, _endPoint);
        (Transform.Position, Transform.Rotation) = (_startPoint, Maths.LookRotation(_direction));
        // The bullet may stop before the tracer would appear.
        if (lead > Vector3.Distance(origin, target))
            Deactivate();
        else
            _isActive = _renderer.Enabled = true;
    }

    public void Tick()
    {
        if (!_isActive)
            return;
        var flown = Vector3.Distance(_startPoint, Transform.Position);
        // Checked before moving, so the tracer is still shown at its end point for one frame. It
        // also catches a path of zero length before the division by _length below.
        if (Math.Abs(flown - _length) < Arrived)
        {
            Deactivate();
            return;
        }
        if (_tracerParams.FadeOut)
            SetAlpha(_tracerParams.FadeOutCurve.Evaluate(flown / _length));
        // Only half of _speed is applied: at 400, a frame of 0.01 seconds advances 2 metres. The
        // limit prevents overshooting the end.
        flown = Math.Min(flown + _speed * 0.5f * Time.Delta, _length);
        Transform.Position = flown < _length ? _startPoint + _direction * flown : _endPoint;
        var far = flown / DistanceUnit;
        var across = _baseScale.X * _scaleCurveXY.Evaluate(far);
        // The tracer must not be longer than the distance it has flown.
        var along = Math.Min(flown, _baseScale.Z * _scaleCurveZ.Evaluate(far) * StartLenght) / StartLenght;
        Transform.LocalScale = new(across, across, along);
    }

    /// <summary>
    /// Also fills the pool at the start, when the emitter deactivates each new tracer. Do not call
    /// it on a tracer that is already free, or the queue holds it twice and two shots share it.
    /// </summary>
    public void Deactivate()
    {
        _isActive = _renderer.Enabled = false;
        BulletTraceEmitter.Instance.Release(this);
    }

    /// <summary>Sets the material. All tracers of one type share it, so they also fade together.</summary>
    private void SetMaterial(Material material) => _renderer.Material = _material = material;

    private void SetAlpha(float alpha) => _material.Color = _material.Color.WithAlpha(alpha);
}
