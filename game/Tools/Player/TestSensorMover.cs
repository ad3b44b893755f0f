/*
 * Drifts its object horizontally along a randomly drawn heading, keeping the height it had on
 * creation.
 */
namespace Korvanth.Vashmere.Player.Test;

/// <summary>A moving target that changes its direction every few seconds.</summary>
public sealed class TestSensorMover : Component
{
    private const float SecondsPerWay = 3;
    private const float Uncertainty = 0.5f;

    [Field]
    private float _speed = 1;

    private float _lastChange;
    private Vector3 _direction;
    private Vector3 _target;

    protected override void OnCreated() => _target = Transform.Position;

    protected override void OnFrame()
    {
        // The limit is redrawn each frame, so a heading lasts at least 2.5 seconds and at most
        // about 3.5.
        if (Time.Now - _lastChange > SecondsPerWay + Rand.Range(-Uncertainty, Uncertainty))
        {
            _lastChange = Time.Now;
            _direction = new(Rand.Range(-1, 1), 0, Rand.Range(-1, 1));
        }
        _target += Maths.Normalize(_direction) * (Time.Delta * _speed);
        Transform.Position = _target;
    }
}
