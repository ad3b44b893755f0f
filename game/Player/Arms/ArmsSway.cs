/*
 * Turns the speed of the view, the player's speed and recent jumps into an offset for the arms'
 * camera. Watch must be called before Move in each update, because Move reads the angular speed
 * that Watch smooths. The smoothed values live in the shared ArmsOffsetInfo, while the jump state
 * is kept here.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>
/// Gives the first-person arms weight: they lag behind the view, move closer while running, and dip with jumps and landings.
/// </summary>
internal sealed class ArmsSway(ArmsOffsetInfo info, TransformTRS[] points)
{
    private enum JumpState
    {
        NotStated,
        Jumped,
        Landed,
    }

    // Indexes of the points.
    private const int Rest = 0;
    /// <summary>
    /// The indexes follow the order of OffsetPoints.point, so that array needs six entries.
    /// </summary>
    private const int ViewUp = 1;
    private const int ViewRight = 2;
    private const int ViewDown = 3;
    private const int ViewLeft = 4;
    private const int Running = 5;

    /// <summary>
    /// One reaction runs at a time: a landing replaces a jump that is still playing.
    /// </summary>
    private JumpState _jump;
    private float _fallDuration;

    public void Jump(float now) => (_jump, info.timeJumpStarted) = (JumpState.Jumped, now);

    public void Land(float fallDuration, float now) => (_jump, info.timeLandStarted, _fallDuration) = (JumpState.Landed, now, fallDuration);

    /// <summary>
    /// Updates the speed of the view. Returns its horizontal speed as a fraction of the speed at which the arms sway fully.
    /// </summary>
    public float Watch(Vector3 angles, float seconds)
    {
        // The shortest difference makes a turn from 359 to 1 degrees count as 2, not 358. The
        // elapsed time must be above zero.
        var speed = MathUtils.ShortestAngleDeltas(angles, info.prevAngles) / seconds;
        info.prevAngles = angles;
        info.curAngularSpeed = Maths.Lerp(info.curAngularSpeed, speed, seconds * 15);
        return info.curAngularSpeed.Y / info.relativeSpeed;
    }

    /// <param name="speed">The player's speed in metres per second.</param>
    public void Move(float speed, float now, float seconds, TransformTR to)
    {
        // Both values are signed. A positive dip lowers the vertical value and so pulls towards
        // the point for looking up.
        float horizontal = Sway(info.curAngularSpeed.Y),
            vertical = Sway(info.curAngularSpeed.X) - Dip(now);
        info.curHor = Maths.Lerp(info.curHor, horizontal, seconds * 12);
        info.curVer = Maths.Lerp(info.curVer, vertical, seconds * 12);
        // Reaches the running point at 4 metres per second; at 2 the target is 0.5.
        info.curMov = Maths.Lerp(info.curMov, Math.Min(1, 0.25f * speed), seconds * 13);

        var rest = points[Rest];
        var side = points[info.curHor > 0 ? ViewRight : ViewLeft];
        var height = points[info.curVer > 0 ? ViewDown : ViewUp];
        float aside = Math.Abs(info.curHor),
            up = Math.Abs(info.curVer);
        // Each axis has its own source: X the sideways turn, Y the vertical one, Z running.
        // Subtracting the rest position leaves a pure offset, which is zero at rest.
        to.pos =
            new Vector3(
                Maths.LerpAngle(rest.pos.X, side.pos.X, aside),
                Maths.LerpAngle(rest.pos.Y, height.pos.Y, up),
                Maths.LerpAngle(rest.pos.Z, points[Running].pos.Z, info.curMov)
            ) - rest.pos;
        to.rot = new(
            Maths.LerpAngle(rest.rot.X, height.rot.X, up) - rest.rot.X,
            Maths.LerpAngle(rest.rot.Y, side.rot.Y, aside) - rest.rot.Y,
            0
        );

        float Sway(float turn) => info.offsetCoeffCurve.Evaluate(Math.Abs(turn / info.relativeSpeed)) * Maths.Sign(turn);
    }

    private float Dip(float now)
    {
        if (_jump == JumpState.NotStated)
            return 0;
        var hasJumped = _jump == JumpState.Jumped;
        var (since, duration) = hasJumped
            ? (now - info.timeJumpStarted, info.jumpDuration)
            : (now - info.timeLandStarted, info.landDuration);
        // This call still evaluates the curve just past its end; the next one returns 0.
        if (since > duration)
            _jump = JumpState.NotStated;
        return hasJumped
            ? info.jumpAnimCurve.Evaluate(since / duration)
            : info.landAnimCurve.Evaluate(since / duration) * info.FallDurationMultCurve.Evaluate(_fallDuration);
    }
}
