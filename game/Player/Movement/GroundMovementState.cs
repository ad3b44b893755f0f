using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Player;

/// <summary>The base class of walking, standing and crouching. Players can jump or fall from it.</summary>
public abstract class GroundMovementState(MovementStateMachine stateMachine, MovementController controller)
    : MovementState(stateMachine, controller)
{
    private const float ProbeStart = 0.3f;
    private const float ProbeLength = 1.3f;
    private const float LegsFollow = 10;
    private const float StraightEnough = 1;
    private const float StraightenRate = 5;

    /// <summary>Moves the player by input and gravity. Without ground they fall, otherwise they can jump.</summary>
    protected void GroundStep()
    {
        FollowInput();
        Data.speed = Data.weaponSpeedFactor * Parameters.SpeedDefault * Data.speedMultiplier;
        Data.worldDirection = Controller.ToWorld(Data.moveDirection.target);
        var pace = Math.Min(Data.worldDirection.Length(), Data.SlowdownFactor(CurrentTime)) * Data.speed;
        Data.motion += Maths.Normalize(Data.worldDirection) * (pace * DeltaTime);
        Data.motion.Y += (Math.Min(Data.VerticalSpeed(), 0) - PlayerPhysicsSettings.Gravity * DeltaTime) * DeltaTime;

        if (!IsSupported())
            Jump(JumpPhase.Landing);
        else if (Input.jump && !Controller.HeadTrigger.Collides)
            Jump(JumpPhase.Starting);
    }

    /// <summary>Makes the legs follow the player's actual movement.</summary>
    protected void BlendAnimationDirection()
    {
        var velocity = Data.Velocity() with { Y = 0 };
        var angle = MathUtils.SignedAngle(velocity, CharacterTransform.Forward, Controller.RootTransform.Up) * Maths.DegToRad;
        var target = new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * (velocity.Length() / Parameters.SpeedDefault);
        Data.animatorDirection = Vector2.Lerp(Data.animatorDirection, target, Math.Min(DeltaTime * LegsFollow, 1));
    }

    /// <summary>Turns the body. By default it follows the view.</summary>
    protected virtual void ApplyBodyYaw() { }

    /// <summary>Turns the body back into the direction of the view after a turn on the spot.</summary>
    protected void Straighten()
    {
        var angles = CharacterTransform.LocalEulerAngles;
        if (Math.Abs(Maths.DeltaAngle(0, angles.Y)) > StraightEnough)
            CharacterTransform.LocalEulerAngles = angles with { Y = Maths.LerpAngle(angles.Y, 0, DeltaTime * StraightenRate) };
    }

    private void FollowInput()
    {
        var way = Data.input - Data.moveDirection.target;
        var step = DeltaTime * Parameters.moveDirectionChangeSpeed;
        Data.moveDirection.target = step > way.Length() ? Data.input : Data.moveDirection.target + Vector2.Normalize(way) * step;
    }

    private bool IsSupported()
    {
        if (Body.IsGrounded || Controller.HeadTrigger.Collides)
            return true;
        var below = Controller.RootTransform.TransformPoint(Body.Center) - new Vector3(0, ProbeStart * Body.Height, 0);
        return Raycaster.Raycast(below, -Vector3.UnitY, ProbeLength, out _);
    }

    private void Jump(JumpPhase phase)
    {
        StateMachine.ChangeState(MovementStateId.Jump);
        ((JumpState)StateMachine.GetState(MovementStateId.Jump)!).SetPhase(phase);
    }
}
