namespace Korvanth.Vashmere.Match.Training;

/// <summary>
/// Moves a dummy back and forth between two points in an unpredictable way. Every few moments it gets another random speed and sometimes
/// the other direction. The speed changes smoothly, and the dummy turns early enough to stay between the points.
/// </summary>
public sealed class DummyMovementController : Component
{
    private enum State
    {
        Static,
        MovingOnPattern,
        LeavingEnd,
    }

    private DummyMovement _movement = null!;
    private DummyMovementPattern _pattern = null!;
    private Vector3 _startCorner;
    private Vector3 _endCorner;
    private State _state;
    private bool _movesRight;
    private float _patternStart;
    private float _targetSpeed;

    /// <summary>The speed to its own right in metres per second.</summary>
    public float Speed { get; private set; }

    public void SetStatic(Vector3 position)
    {
        (_state, Speed) = (State.Static, 0);
        Transform.Position = position;
    }

    /// <param name="startCorner">The end of the path on the dummy's left.</param>
    /// <param name="endCorner">The end of the path on its right.</param>
    public void StartPatternMovement(DummyMovement movement, Vector3 position, Vector3 startCorner, Vector3 endCorner)
    {
        (_movement, _startCorner, _endCorner) = (movement, startCorner, endCorner);
        Transform.Position = position;
        (Speed, _movesRight) = (0, Rand.Range(0, 2) == 0);
        _pattern = movement.Patterns.RandomElement()!;
        ChangePattern();
    }

    private void ChangePattern()
    {
        (_state, _patternStart) = (State.MovingOnPattern, Time.Now);
        var count = _movement.Patterns.Length;
        var chosen = TrainingMath.Draw(2 * count, i => _pattern.PatternsDistr.Evaluate((float)i / count));
        if (chosen >= count)
            _movesRight = !_movesRight;
        _pattern = _movement.Patterns[chosen % count];
        _targetSpeed = _movesRight ? _pattern.TargetSpeed : -_pattern.TargetSpeed;
    }

    protected override void OnFrame()
    {
        if (_state == State.Static)
            return;
        if (_state == State.MovingOnPattern && Time.Now - _patternStart > _pattern.Duration)
            ChangePattern();
        var change = _movement.Acceleration * Time.Delta;
        Speed += Math.Clamp(_targetSpeed - Speed, -change, change);
        var next = Transform.Position + Transform.Right * (Speed * Time.Delta);
        if (_state == State.LeavingEnd)
        {
            if (Vector3.Distance(next, _movesRight ? _startCorner : _endCorner) > _movement.BrakingDistance)
                _state = State.MovingOnPattern;
        }
        else if (Vector3.Distance(next, _movesRight ? _endCorner : _startCorner) < _movement.BrakingDistance)
        {
            (_state, _movesRight) = (State.LeavingEnd, !_movesRight);
            _targetSpeed = _movesRight ? _movement.MaxSpeed : -_movement.MaxSpeed;
        }
        Transform.Position = next;
    }
}

/// <summary>Settings for the movement of dummies, in metres and seconds.</summary>
public sealed class DummyMovement : DataAsset
{
    public float Acceleration = 8;
    public float MaxSpeed = 3;
    public DummyMovementPattern[] Patterns = [];

    /// <summary>The distance that a dummy needs to stop from full speed.</summary>
    public float BrakingDistance => MaxSpeed * MaxSpeed / (2 * Acceleration);
}

public sealed class DummyMovementPattern
{
    public float TargetSpeed;
    public float Duration;

    /// <summary>The probability of the next pattern: from 0 to 1 all patterns in the same direction, from 1 to 2 in the other.</summary>
    public Curve PatternsDistr = Curve.One;
}
