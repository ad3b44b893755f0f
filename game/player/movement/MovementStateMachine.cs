/*
 * Holds the four movement states of one player and switches between them. ChangeState runs Exit
 * and Enter, while SetCurrent and Reset only replace the current state. These lookups go through
 * FindState, and an unknown id leaves the current state in place. StatePairMessage carries two
 * state ids as packed integers.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>The current kind of movement.</summary>
public sealed class MovementStateMachine : StateMachine<MovementStateId>
{
    private readonly MovementController _controller;

    public MovementStateMachine(MovementController controller)
    {
        _controller = controller;
        States.Add(new WalkState(this, controller) { Id = MovementStateId.Walk });
        States.Add(new IdleState(this, controller) { Id = MovementStateId.Idle });
        States.Add(new CrouchState(this, controller) { Id = MovementStateId.Crouch });
        States.Add(new JumpState(this, controller) { Id = MovementStateId.Jump });
        // Must come last: it finds Walk in the filled list and reads the curve and time from the
        // controller.
        Reset();
    }

    public MovementBlenders Blenders { get; private set; } = new();
    public float Time => _controller.LocalTime;

    public void Reset()
    {
        // New objects replace the old blenders, so a reference kept from before a reset no longer
        // follows this machine.
        Blenders = new();
        SetCurrent(MovementStateId.Walk);
        Blenders.JumpBlender.SetCurve(_controller.TranslationParameters.generalCurveTypes.curveLinear11.id, 0.1f, Time);
    }

    /// <summary>Ignores unknown states, because another client may send anything.</summary>
    public override void ChangeState(MovementStateId id)
    {
        if (FindState(id) is not { } next)
            return;
        Previous = Current;
        // Set before Exit and Enter run, so both already see the new state as Current and the one
        // being left as Previous.
        Current = next;
        Previous?.Exit();
        next.Enter();
    }

    /// <summary>Does not call Enter or Exit.</summary>
    public void SetCurrent(MovementStateId id) => Current = FindState(id) ?? Current;

    public MovementState? FindState(MovementStateId id)
    {
        // Null if no state has the id or the match is not a MovementState.
        var state = GetState(id) as MovementState;
        if (state == null)
            EngineLog.Error("State Instance Not Found");
        return state;
    }
}

/// <summary>The blend values with which the animator changes from one movement state to the next.</summary>
public sealed class MovementBlenders
{
    public ValueBlender JumpBlender { get; } = new();
    public ValueBlender StandBlender { get; } = new();
}

/// <summary>The current state and the previous one.</summary>
public sealed class StatePairMessage : NetMessage
{
    public MovementStateId current;
    public MovementStateId previous;

    public override void Deserialize(NetReader reader)
    {
        // The cast accepts undefined numbers: 9 would pass here, and FindState would return null
        // for it.
        current = (MovementStateId)reader.ReadPacked();
        previous = (MovementStateId)reader.ReadPacked();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.WritePacked((int)current);
        writer.WritePacked((int)previous);
    }
}
