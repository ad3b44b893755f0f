namespace Korvanth.Vashmere.Player;

/// <summary>Walking. Players are in this state after a landing and after standing up.</summary>
public sealed class WalkState(MovementStateMachine stateMachine, MovementController controller)
    : GroundMovementState(stateMachine, controller),
        ISyncedMovementState
{
    private const float StillSpeed = 0.1f;
    private const float StandUp = 5;

    private readonly WalkStateMessage _message = new();

    protected override void OnEnter()
    {
        if (StateMachine.Previous?.Id == MovementStateId.Crouch)
            Controller.RaiseStoodUp();
        Stand();
        Data.speedMultiplier = Parameters.walkParameters.WalkSpeedMultiplier;
    }

    protected override void OnTick()
    {
        Data.motion = Vector3.Zero;
        GroundStep();
        BlendAnimationDirection();
        // If the player has just jumped or started to fall, skip the other checks.
        if (StateMachine.Current != this)
            return;
        if (Input.crouch)
            StateMachine.ChangeState(MovementStateId.Crouch);
        else if (Data.HorizontalSpeed() < StillSpeed)
            StateMachine.ChangeState(MovementStateId.Idle);
        else
        {
            Data.jumpCoeff.target = StateMachine.Blenders.JumpBlender.Evaluate(CurrentTime);
            Data.standType.target = Maths.Lerp(Data.standType.target, 1, DeltaTime * StandUp);
        }
    }

    protected override void OnPostTick() => ApplyBodyYaw();

    protected override void ApplyBodyYaw() => Straighten();

    public NetMessage GetStateMessage() => _message;

    public void ApplyStateMessage(NetMessage message) { }
}

/// <summary>Empty, because walking has no further data.</summary>
public sealed class WalkStateMessage : NetMessage;
