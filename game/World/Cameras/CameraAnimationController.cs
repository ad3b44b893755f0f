namespace Korvanth.Vashmere.Cameras;

/// <summary>Shakes a player's camera when they are hit or killed, or when something explodes.</summary>
public sealed class CameraAnimationController : Component
{
    /// <summary>The number of animations for a hit.</summary>
    private const int HitShakes = 3;

    private static readonly int _calm = Animator.Hash("Calm");
    private static readonly int _type = Animator.Hash("Type");
    private static readonly int _direction = Animator.Hash("Direction");
    private static readonly int _hitShake = Animator.Hash("HitShake");
    private static readonly int _dieEffect = Animator.Hash("DieEffect");
    private static readonly int _bombExplosion = Animator.Hash("BombExplosion");
    private static readonly int _grenadeExplosion = Animator.Hash("GrenadeExplosion");

    [Field]
    private Animator? _animator;

    /// <param name="direction">Where the shot came from: 0 is the front, 2 the back, 1 and 3 are the sides.</param>
    public void PlayHitShake(int direction)
    {
        if (_animator == null)
            return;
        _animator.SetInt(_type, Rand.Range(0, HitShakes));
        _animator.SetInt(_direction, direction);
        _animator.SetTrigger(_hitShake);
    }

    public void PlayDieEffect() => Play(_dieEffect);

    public void PlayBombExplosion() => Play(_bombExplosion);

    public void PlayGrenadeExplosion() => Play(_grenadeExplosion);

    private void Play(int trigger)
    {
        if (_animator != null)
            _animator.SetTrigger(trigger);
    }

    /// <summary>Starts without the shaking that was left of the last life.</summary>
    public void EnableAnimator()
    {
        SetRunning(true);
        if (_animator != null)
            _animator.Play(_calm);
    }

    public void DisableAnimator() => SetRunning(false);

    private void SetRunning(bool isRunning)
    {
        if (_animator != null)
            _animator.Enabled = isRunning;
    }
}
