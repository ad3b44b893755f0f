/*
 * Moves an airborne player by integrating the vertical speed itself and carrying the horizontal
 * speed over from the ground. SetPhase has to be called before the state is entered, with Starting
 * for a jump or Landing for a fall, because OnEnter picks the first vertical speed from the phase.
 * Each tick either lands and hands over to walking, or runs Fall or Rise for the phase, then Fly
 * for the motion and EstimateLanding for the animation. Speeds and times that must outlast a tick
 * are kept in JumpStateMessage, which is also the message the state exchanges.
 */
using Korvanth.Common.States;
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Player;

public enum JumpPhase
{
    /// <summary>The player is moving up.</summary>
    Starting = 1,

    /// <summary>The player is falling.</summary>
    Landing = 2,
    NotStated = 3,
}

/// <summary>In the air, after a jump or a step over an edge. The player keeps their direction but can change it a little.</summary>
public sealed class JumpState : MovementState, ISyncedMovementState
{
    private const float CurveBlend = 0.2f;
    /// <summary>
    /// Ground contact is ignored for this many seconds after entry, so that contact during take-off
    /// does not count as a landing.
    /// </summary>
    private const float ShortestFlight = 0.3f;
    private const float ShortestRise = 0.1f;
    private const float ApexSpeed = 0.05f;
    private const float Reversal = 120;
    private const float TurningInput = 0.3f;
    private const float TurnRate = 100;
    private const float BlockedSpeed = 2;
    private const float GroundRayStart = 0.05f;
    private const float GroundRayLength = 100;
    private const float LongFall = 2;

    private readonly StateSimple<JumpPhase> _phase = new(JumpPhase.NotStated);
    private readonly AirInputTracker _tracker = new();
    private readonly JumpParameters _jump;
    private readonly CurvedValue _stopCurve;
    private JumpStateMessage _message = new();
    private bool _isStopping;

    public JumpState(MovementStateMachine stateMachine, MovementController controller)
        : base(stateMachine, controller)
    {
        _jump = Parameters.jumpParameters;
        _stopCurve = _jump.MovementStopCurve;
    }

    private ValueBlender JumpBlender => StateMachine.Blenders.JumpBlender;

    public void SetPhase(JumpPhase phase) => _phase.SetState(phase, CurrentTime);

    protected override void OnEnter()
    {
        Data.worldDirection = Maths.Normalize(Controller.ToWorld(Data.moveDirection.target));
        Stand();
        JumpBlender.BlendTo(CurveBlend, _jump.jumpCurve, Data.jumpCoeff.target, CurrentTime);
        _tracker.Restart(Controller.RootTransform.EulerAngles.Y, Data.input.Length());
        _isStopping = false;
        _message.jumpStartTime = CurrentTime;
        _message.verticalSpeed = _phase.curState == JumpPhase.Starting ? PlayerPhysicsSettings.JumpSpeed : 0;
        Controller.Mecanim.SetUpSpeed(_message.verticalSpeed);
        // Limited to the speed on the ground, so that repeated jumps do not make a player faster.
        _message.carriedSpeed = Math.Min(Data.HorizontalSpeed(), Data.speed * Data.SlowdownFactor(CurrentTime));
    }

    protected override void OnTick()
    {
        Data.motion = Vector3.Zero;
        if (TimeInState > ShortestFlight && Body.IsGrounded)
        {
            Land();
            // Continue on the ground in the same step.
            StateMachine.Tick();
            // The walking state has written its motion by now. Going on would add air movement to
            // it.
            return;
        }
        if (_phase.curState == JumpPhase.Landing)
            Fall();
        if (_phase.curState == JumpPhase.Starting)
            Rise();
        if (Controller.IsNewInput)
            _tracker.Track(Controller.RootTransform.EulerAngles.Y, Data, Controller.InputDeltaTime, Controller.InputTime);
        Fly(Controller.ToWorld(Data.input));
        EstimateLanding();
    }

    private void Land()
    {
        _message.verticalSpeed = 0;
        // Equal heights leave no vertical movement from the fall in Data for the state that
        // follows.
        Data.previousPosition.Y = Data.position.Y;
        StateMachine.ChangeState(MovementStateId.Walk);
        // Leaving the state resets the phase but not _message, so the start of the fall is still
        // known. A fall from 10.2 s to 10.9 s is reported as 0.7 s.
        Controller.RaiseLanded(CurrentTime - _message.fallStartTime);
    }

    private void Fall()
    {
        if (_phase.isJustSwitched)
        {
            _phase.isJustSwitched = false;
            // Also covers a step over an edge, where Rise never ran.
            _message.fallStartTime = CurrentTime;
        }
        Data.jumpCoeff.target = Maths.Lerp(Data.jumpCoeff.target, 0, DeltaTime * 5);
    }

    private void Rise()
    {
        if (_phase.isJustSwitched)
        {
            _phase.isJustSwitched = false;
            _message.verticalSpeed = PlayerPhysicsSettings.JumpSpeed;
            Controller.RaiseJumped();
        }
        // The climb ends by the speed in Data, not by the integrated one. If a ceiling stops the
        // player after 0.15 s, the integrated speed is still high, and taking over the lower value
        // lets the fall begin at once. The check is off for the first 0.1 s, so a low speed at
        // take-off does not end the jump.
        if (TimeInState > ShortestRise && Data.VerticalSpeed() < ApexSpeed)
        {
            _message.fallStartTime = CurrentTime;
            _message.verticalSpeed = Data.VerticalSpeed();
            SetPhase(JumpPhase.Landing);
        }
        Data.jumpCoeff.target = JumpBlender.Evaluate(CurrentTime);
        Data.standType.target = Maths.Lerp(Data.standType.target, 1, DeltaTime * 4);
    }

    private void Fly(Vector3 worldInput)
    {
        // Steering sideways is 90 degrees off the flight and does not brake it. Pulling straight
        // back is 180 and starts the stop curve. The flag then stays set until the next OnEnter.
        if (_tracker.InputStarted && Math.Abs(PlaneAngle(worldInput, Data.worldDirection)) > Reversal)
        {
            _isStopping = true;
            _stopCurve.SetStartTime(CurrentTime);
        }
        var stopFactor = _isStopping ? _stopCurve.Evaluate(CurrentTime) : 1;
        BendWay();

        var gravity = PlayerPhysicsSettings.Gravity * DeltaTime;
        // With a speed of 5 and a gravity step of 0.2, the new speed is 4.8 and the player moves
        // with 4.8 + 0.1 = 4.9.
        _message.verticalSpeed -= gravity;
        // Use the average speed of the step, so that the height of a jump does not depend on the frame rate.
        Data.motion += Controller.RootTransform.Up * (DeltaTime * (_message.verticalSpeed + gravity / 2));

        // A low average replaces the carried speed, so a player held up by an obstacle does not
        // shoot forward at the old speed once past it.
        if (_tracker.TryAverageSpeed(out var average) && average < BlockedSpeed)
            _message.carriedSpeed = average;
        var least = _jump.minSpeedCurve;
        var speed = Math.Max(
            _message.carriedSpeed,
            CurvedValue.EvaluateCurve(least.curve!, least.duration, EnterTime, CurrentTime) * least.Multiplier
        );
        Data.motion += Data.worldDirection * (speed * stopFactor * DeltaTime);
        Data.motion += Maths.Normalize(worldInput) * (DeltaTime * Math.Min(Data.input.Length(), 1) * _jump.JumpMoveSpeed);
    }

    /// <summary>Changes the direction of the jump when the player turns the view and steers to the same side.</summary>
    private void BendWay()
    {
        if (Data.input.Length() <= TurningInput)
            return;
        var rate = _tracker.YawRate;
        var side = MathUtils.SignedAngleXZ(Data.input, Vector2.UnitY);
        if (Maths.Sign(side) != Maths.Sign(rate))
            return;
        // With a yaw rate of 50 and input 90 degrees to the side, both curves are read at 0.5. If
        // each returned 1, the direction would turn by 100 degrees per second, or about 0.83
        // degrees in a step of 1/120 s.
        var angle =
            _jump.YRotationSpeedCurve.Evaluate(Math.Abs(rate) / 100)
            * TurnRate
            * Maths.Sign(rate)
            * DeltaTime
            * _jump.YRotationSpeedMultCurve.Evaluate(Math.Abs(side / 180));
        Data.worldDirection = Vector3.Transform(Data.worldDirection, Maths.AngleAxis(angle, Vector3.UnitY));
    }

    /// <summary>Predicts the landing, so that the legs can prepare for it.</summary>
    private void EstimateLanding()
    {
        var from = Controller.RootTransform.Position + new Vector3(0, GroundRayStart, 0);
        var (gravity, down) = (PlayerPhysicsSettings.Gravity, -_message.verticalSpeed);
        // Solves distance = down * t + gravity * t * t / 2 for t. With gravity 10, distance 5 and
        // no vertical speed this is sqrt(100) / 10 = 1 s. While the player rises, down is negative
        // and the time gets longer. If the ray hits nothing, LongFall is used.
        var time = Physics.RayCast(from, -Vector3.UnitY, out var hit, GroundRayLength, Layers.DefaultLayerMask)
            ? (MathF.Sqrt(down * down + 2 * gravity * hit.Distance) - down) / gravity
            : LongFall;
        Controller.Mecanim.SetEstimatedLandTime(time);
        Controller.Mecanim.SetUpSpeed(_message.verticalSpeed);
    }

    protected override void OnExit()
    {
        // The blender belongs to the state machine, so IdleState goes on reading this landing
        // blend after the jump has ended.
        JumpBlender.BlendTo(CurveBlend, _jump.landCurve, Data.jumpCoeff.target, CurrentTime);
        Data.jumpCoeff.target = JumpBlender.Evaluate(CurrentTime + 0.001f);
        SetPhase(JumpPhase.NotStated);
    }

    public NetMessage GetStateMessage()
    {
        _message.Take(_phase);
        return _message;
    }

    public void ApplyStateMessage(NetMessage message)
    {
        _message = (JumpStateMessage)message;
        _message.PutInto(_phase);
    }

    private static float PlaneAngle(Vector3 a, Vector3 b) => MathUtils.SignedAngleXZ(MathUtils.ToXZ(a), MathUtils.ToXZ(b));
}

public sealed class JumpStateMessage : PhaseMessage
{
    /// <summary>In metres per second. Up is positive.</summary>
    public float verticalSpeed;
    public float fallStartTime;
    public float jumpStartTime;

    /// <summary>The horizontal speed at the start of the jump, in metres per second.</summary>
    public float carriedSpeed;

    /// <summary>
    /// Mirrors Serialize field by field. A field added to one must go to the same place in the
    /// other.
    /// </summary>
    public override void Deserialize(NetReader reader)
    {
        verticalSpeed = reader.ReadFloat();
        fallStartTime = reader.ReadFloat();
        jumpStartTime = reader.ReadFloat();
        carriedSpeed = reader.ReadFloat();
        base.Deserialize(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(verticalSpeed);
        writer.Write(fallStartTime);
        writer.Write(jumpStartTime);
        writer.Write(carriedSpeed);
        base.Serialize(writer);
    }
}
