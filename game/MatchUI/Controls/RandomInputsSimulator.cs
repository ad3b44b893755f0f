/*
 * Supplies input without a device: PlayerControls reads any IInputSimulator and falls back to the
 * random one if none was set. OnFrame moves the view and the walking direction towards targets
 * that are redrawn at intervals, and ReadInput only reports that state.
 */
namespace Korvanth.Vashmere.Controls;

/// <summary>Replaces keyboard and mouse.</summary>
public interface IInputSimulator
{
    PlayerInput ReadInput();
}

/// <summary>Creates random input: it looks around, walks and sometimes fires.</summary>
public sealed class RandomInputsSimulator : Component, IInputSimulator
{
    /// <summary>
    /// A threshold, not the chance itself: a roll from 0 to 100 must exceed it, so it fires in
    /// about a fifth of the frames.
    /// </summary>
    private const int FireChance = 80;

    /// <summary>In seconds.</summary>
    [Field]
    private float _aimAngleChangeDuration = 1.5f;

    [Field]
    private float _moveDirectionChangeDuration = 1;

    private Vector3 _aimTarget;
    private Vector3 _aimAngles;
    private Vector3 _previousAimAngles;
    private Vector2 _moveTarget;
    private Vector3 _move;
    private float _lastAimChange;
    private float _lastMoveChange;
    private bool _firing;

    protected override void OnStarted() => _lastAimChange = _lastMoveChange = Time.Now;

    protected override void OnFrame()
    {
        // Saved before the blend, since ReadInput reports the difference as the turn of the view.
        _previousAimAngles = _aimAngles;
        // At 0.02 s a frame this covers a fifth of the remaining way. The limit of 1 prevents
        // overshooting in frames longer than 0.1 s.
        _aimAngles = Maths.Lerp(_aimAngles, _aimTarget, Math.Min(1, Time.Delta * 10));
        if (Time.Now - _lastAimChange > _aimAngleChangeDuration)
        {
            _lastAimChange = Time.Now;
            _aimTarget = new(Rand.Range(-30, 30), Rand.Range(0, 360), 0);
        }
        _move = Maths.Lerp(_move, new Vector3(_moveTarget, 0), Math.Min(1, Time.Delta * 5));
        if (Time.Now - _lastMoveChange > _moveDirectionChangeDuration)
        {
            _lastMoveChange = Time.Now;
            _moveTarget = new(Rand.Range(-1, 1), Rand.Range(-1, 1));
        }
        _firing = Rand.Range(0, 100) > FireChance;
    }

    public PlayerInput ReadInput()
    {
        var (look, move) = (_aimAngles - _previousAimAngles, Maths.Normalize(_move));
        return new PlayerInput
        {
            Look = new(look.X, look.Y),
            MoveX = move.X,
            MoveY = move.Y,
            Fire = _firing,
        };
    }
}
