/*
 * Holds the model's yaw still while a standing player looks around, and turns it over a set time
 * once the view is more than 60 degrees away. LookForTurn measures the angle and records a turn,
 * Turn works out the yaw for the elapsed time, and PostTick writes that yaw to the model. The
 * values live in IdleStateRecord, so the state can be read, set and serialized as one message with
 * its phase.
 */
using Korvanth.Common.States;

namespace Korvanth.Vashmere.Player;

public enum IdlePhase
{
    Rotating,
    Standing,
    NotStated,
}

/// <summary>
/// Standing still. The view turns without the body. When the difference gets too large, the body follows with a turn on the spot.
/// </summary>
public sealed class IdleState(MovementStateMachine stateMachine, MovementController controller)
    : GroundMovementState(stateMachine, controller),
        ISyncedMovementState
{
    private const float WalkingSpeed = 0.3f;
    private const float StandUp = 5;
    private const float SmallTurn = 60;
    private const float HalfTurn = 180;

    private readonly StateSimple<IdlePhase> _phase = new(IdlePhase.NotStated);
    private IdleStateRecord _record = new();

    protected override void OnEnter()
    {
        _record.aimAngles = Controller.RootTransform.EulerAngles;
        _record.bodyYaw = CharacterTransform.EulerAngles.Y;
        _phase.SetState(IdlePhase.Standing, CurrentTime);
        Stand();
        if (StateMachine.Previous?.Id == MovementStateId.Crouch)
            Controller.RaiseStoodUp();
    }

    protected override void OnTick()
    {
        Data.motion = Vector3.Zero;
        if (Data.HorizontalSpeed() > WalkingSpeed)
            StateMachine.ChangeState(MovementStateId.Walk);
        if (Input.crouch)
            StateMachine.ChangeState(MovementStateId.Crouch);
        Data.standType.target = Maths.Lerp(Data.standType.target, 1, DeltaTime * StandUp);
        Data.jumpCoeff.target = StateMachine.Blenders.JumpBlender.Evaluate(CurrentTime);
        // Turn is asked first, so a turn that LookForTurn finds in this tick starts in the next
        // one, where isJustSwitched tells Turn to prepare it.
        if (_phase.curState == IdlePhase.Rotating)
            Turn();
        if (_phase.curState == IdlePhase.Standing)
            LookForTurn();
        GroundStep();
        BlendAnimationDirection();
    }

    private void Turn()
    {
        var idle = Parameters.idleParameters;
        if (_phase.isJustSwitched)
        {
            _phase.isJustSwitched = false;
            // LookForTurn only starts turns above 60 degrees, so the blend is above 0. A turn of
            // 120 degrees gives (120 - 60) / 120 = 0.5, which is half way between the two
            // durations and weighs both curves equally.
            _record.turnBlend = (Math.Abs(_record.turnAngle) - SmallTurn) / (HalfTurn - SmallTurn);
            _record.turnDuration = idle.rotationDuration1 + (idle.rotationDuration2 - idle.rotationDuration1) * _record.turnBlend;
            Controller.Mecanim.Rotate(_record.turnAngle);
        }
        var past = CurrentTime - _phase.timeSwitched;
        var (small, half) = (
            idle.rotationCurve1.Evaluate(past / _record.turnDuration),
            idle.rotationCurve2.Evaluate(past / _record.turnDuration)
        );
        // Computed from the start yaw and the elapsed time, not added up step by step, so errors
        // cannot accumulate.
        _record.bodyYaw = _record.turnStartYaw + _record.turnAngle * (small * (1 - _record.turnBlend) + half * _record.turnBlend);
        if (past > _record.turnDuration)
            _phase.SetState(IdlePhase.Standing, CurrentTime);
    }

    private void LookForTurn()
    {
        _phase.isJustSwitched = false;
        var bodyYaw = CharacterTransform.EulerAngles.Y;
        var ahead = MathUtils.ShortestAngleDelta(bodyYaw, Controller.RootTransform.EulerAngles.Y);
        if (Math.Abs(ahead) <= SmallTurn)
            return;
        _record.turnAngle = -ahead;
        _record.turnStartYaw = bodyYaw;
        _phase.SetState(IdlePhase.Rotating, CurrentTime);
    }

    /// <summary>
    /// Sets the yaw in world space after the tick, which holds the body still although the root
    /// turns with the view. With NeverIdle the model's yaw is left alone.
    /// </summary>
    public override void PostTick() => ApplyBodyYaw();

    protected override void ApplyBodyYaw()
    {
        if (!Controller.NeverIdle)
            CharacterTransform.EulerAngles = CharacterTransform.EulerAngles with { Y = _record.bodyYaw };
    }

    public NetMessage GetStateMessage()
    {
        _record.Take(_phase);
        return _record;
    }

    public void ApplyStateMessage(NetMessage message)
    {
        // The state adopts the passed object and writes to it in later ticks. A message of another
        // type throws on the cast.
        _record = (IdleStateRecord)message;
        _record.PutInto(_phase);
    }
}

public sealed class IdleStateRecord : PhaseMessage
{
    /// <summary>The direction of the view when the player stopped.</summary>
    public Vector3 aimAngles;

    /// <summary>The direction of the body in degrees.</summary>
    public float bodyYaw;

    /// <summary>The size of the current turn, from 0 (small) to 1 (half a turn).</summary>
    public float turnBlend;
    public float turnDuration;
    public float turnAngle;
    public float turnStartYaw;

    /// <summary>
    /// The reads must keep the order of the writes in Serialize, with the base class last, because
    /// the data carries no field names.
    /// </summary>
    public override void Deserialize(NetReader reader)
    {
        aimAngles = reader.ReadVector3();
        bodyYaw = reader.ReadFloat();
        turnBlend = reader.ReadFloat();
        turnDuration = reader.ReadFloat();
        turnAngle = reader.ReadFloat();
        turnStartYaw = reader.ReadFloat();
        base.Deserialize(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(aimAngles);
        writer.Write(bodyYaw);
        writer.Write(turnBlend);
        writer.Write(turnDuration);
        writer.Write(turnAngle);
        writer.Write(turnStartYaw);
        base.Serialize(writer);
    }
}
