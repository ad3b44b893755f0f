/*
 * Moves a crouching player and keeps track of whether they are moving or idle. OnEnter starts the
 * phase and the blend to the crouched pose. Each OnTick then follows that blend, checks whether
 * the player can stand up, updates the phase and moves the body through GroundStep. The field
 * _message holds the stillness between ticks and is also the record that GetStateMessage hands out
 * and ApplyStateMessage replaces.
 */
using Korvanth.Common.States;

namespace Korvanth.Vashmere.Player;

public enum CrouchPhase
{
    Moving,
    Idle,
    /// <summary>
    /// The value before the first OnEnter. UpdatePhase does nothing in it.
    /// </summary>
    NotStated,
}

/// <summary>Crouching, because the player wants to or there is no room to stand up.</summary>
public sealed class CrouchState(MovementStateMachine stateMachine, MovementController controller)
    : GroundMovementState(stateMachine, controller),
        ISyncedMovementState
{
    private const float BlendTime = 0.1f;
    private const float RestSpeed = 0.01f;
    private const float IdleSpeed = 0.2f;
    private const float MovingSpeed = 0.1f;

    private readonly StateSimple<CrouchPhase> _phase = new(CrouchPhase.NotStated);
    private CrouchStateMessage _message = new();

    private ValueBlender StandBlender => StateMachine.Blenders.StandBlender;

    protected override void OnEnter()
    {
        _message.isStill = false;
        StateSimple<CrouchPhase>.SetState(CrouchPhase.Moving, _phase);
        Duck();
        Controller.RaiseCrouched();
        StandBlender.BlendTo(BlendTime, Parameters.crouchParameters.standToCrouchCurve, Data.standType.target, CurrentTime);
        Data.speedMultiplier = Parameters.crouchParameters.CrouchSpeedMultiplier;
    }

    protected override void OnTick()
    {
        Data.standType.target = StandBlender.IsFinished(CurrentTime)
            ? StandBlender.EndValue(CurrentTime)
            : StandBlender.Evaluate(CurrentTime);
        // GroundStep adds to the motion, so without this reset the motion of earlier ticks would
        // pile up.
        Data.motion = Vector3.Zero;
        // The rest of the tick still runs after this change, and GroundStep can then change the
        // state again, to Jump.
        if (!Input.crouch && !Controller.HeadTrigger.Collides)
            StateMachine.ChangeState(MovementStateId.Walk);
        Data.jumpCoeff.target = StateMachine.Blenders.JumpBlender.Evaluate(CurrentTime);
        UpdatePhase(Data.HorizontalSpeed());
        GroundStep();
        BlendAnimationDirection();
    }

    private void UpdatePhase(float speed)
    {
        if (_phase.curState == CrouchPhase.Moving)
        {
            _phase.isJustSwitched = false;
            if (speed < RestSpeed && !_message.isStill)
            {
                _message.isStill = true;
                _message.stillSince = CurrentTime;
            }
            if (speed > MovingSpeed)
                _message.isStill = false;
            if (speed < IdleSpeed)
                _phase.SetState(CrouchPhase.Idle, CurrentTime);
        }
        // This is no else branch, so a switch to Idle above is handled in the same tick. At a
        // speed of 0.05, Moving becomes Idle, and the speed is too low to switch back below.
        if (_phase.curState != CrouchPhase.Idle)
            return;
        // The flag is cleared at once, so this block runs once for each switch to Idle.
        if (_phase.isJustSwitched)
        {
            _phase.isJustSwitched = false;
            _message.isStill = false;
            Controller.Mecanim.SetCrouchIdle(true);
        }
        if (speed > MovingSpeed)
            _phase.SetState(CrouchPhase.Moving, CurrentTime);
    }

    protected override void OnPostTick() => ApplyBodyYaw();

    /// <summary>
    /// The base method does nothing, so this override is what turns the body. With a yaw of 40
    /// degrees and a step of 0.02 seconds, a tenth of the angle goes and 36 remain.
    /// </summary>
    protected override void ApplyBodyYaw() => Straighten();

    public NetMessage GetStateMessage()
    {
        // The phase is kept in _phase and must be copied in first. The caller gets the live
        // object, which later ticks change.
        _message.Take(_phase);
        return _message;
    }

    public void ApplyStateMessage(NetMessage message)
    {
        // The state keeps this object and writes to it in later ticks, so the caller should not
        // reuse it.
        _message = (CrouchStateMessage)message;
        Duck();
        _message.PutInto(_phase);
    }
}

public sealed class CrouchStateMessage : PhaseMessage
{
    /// <summary>Whether the player has stopped moving.</summary>
    public bool isStill;
    public float stillSince;

    public override void Deserialize(NetReader reader)
    {
        // These two fields come before those of the base class, and Serialize must keep the same
        // order.
        isStill = reader.ReadBool();
        stillSince = reader.ReadFloat();
        base.Deserialize(reader);
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(isStill);
        writer.Write(stillSince);
        base.Serialize(writer);
    }
}
