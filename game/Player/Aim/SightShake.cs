using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>Moves the sight while aiming: it sways with the steps, jumps with shots and lags behind the view.</summary>
public sealed class SightShake
{
    private const float CentimetresToMetres = 0.01f;

    private int _lastShot;
    private Vector2 _formerKick;
    private Vector2 _kick;
    private float _phase;
    private Vector3 _sway;
    private Vector3 _lag;
    private Vector3 _lastAngles;

    /// <param name="angles">The rotation of the camera in the world.</param>
    public void Begin(Vector3 angles) => (_lastShot, _lastAngles) = (-1, angles);

    /// <summary>Returns the position of the eye relative to the centre of the sight.</summary>
    /// <param name="speed">The player's speed in metres per second.</param>
    public Vector3 Next(ISightedGun gun, float speed, Vector3 angles, float seconds) =>
        Sway(gun.SightView, speed, seconds) + Kick(gun) + Lag(gun.SightView, angles, seconds);

    private Vector3 Sway(GunSightViewParameters view, float speed, float seconds)
    {
        var strength = view.ShakeAnimationMultCurve.Evaluate(speed) * -CentimetresToMetres;
        _phase += view.ShakeAnimationSpeedCurve.Evaluate(speed) * seconds;
        _phase -= MathF.Truncate(_phase);
        return _sway = Maths.Lerp(_sway, view.ShakeAnimation.Evaluate(_phase) * strength, seconds * 15);
    }

    private Vector3 Kick(ISightedGun gun)
    {
        if (gun.ShotCount != _lastShot)
        {
            _formerKick = _kick;
            _kick = new(Rand.Range(-1f, 1f), Rand.Range(-1f, 1f));
            _lastShot = gun.ShotCount;
        }
        var (view, since) = (gun.SightView, gun.SecondsSinceShot);
        var size = view.ShotAnimation.Evaluate(since);
        var passed = view.TransitionDuration > 0 ? since / view.TransitionDuration : 1;
        return Maths.Lerp(size * new Vector3(_formerKick, 1), size * new Vector3(_kick, 1), passed) * CentimetresToMetres;
    }

    private Vector3 Lag(GunSightViewParameters view, Vector3 angles, float seconds)
    {
        var turn = MathUtils.ShortestAngleDeltas(angles, _lastAngles) / seconds;
        _lastAngles = angles;
        var target = new Vector3(Deviation(turn.Y), -Deviation(turn.X), 0) * CentimetresToMetres;
        return _lag = Maths.Lerp(_lag, target, seconds * 20);

        float Deviation(float speed) => view.RotationDeviationCurve.Evaluate(Math.Abs(speed) / 360) * Maths.Sign(speed);
    }
}
