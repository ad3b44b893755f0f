/*
 * Holds a player's movement states and switches between them. ChangeState runs the hooks of the
 * old and the new state, while SetCurrent, which Reset uses to start in Walk, only replaces
 * Current. Both rely on FindState, so an id without a state leaves Current as it is and logs an
 * error. StatePairMessage carries two state ids as packed numbers.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>Manages a player's movement states.</summary>
public sealed class MovementStateMachine : StateMachine<MovementStateId>
{
    private static readonly Log _log = Log.GetLogger(nameof(MovementStateMachine));

    private readonly MovementController _controller;

    public MovementStateMachine(MovementController controller)
    {
        _controller = controller;
        States.Add(new WalkState(this, controller) { Id = MovementStateId.Walk });
        States.Add(new IdleState(this, controller) { Id = MovementStateId.Idle });
        States.Add(new CrouchState(this, controller) { Id = MovementStateId.Crouch });
        States.Add(new JumpState(this, controller) { Id = MovementStateId.Jump });
        // Must follow the additions, because Reset looks Walk up in States and would otherwise
        // leave Current null.
        Reset();
    }

    public MovementBlenders Blenders { get; private set; } = new();
    public float Time => _controller.LocalTime;

    public void Reset()
    {
        Blenders = new();
        SetCurrent(MovementStateId.Walk);
        Blenders.JumpBlender.SetCurve(_controller.TranslationParameters.generalCurveTypes.curveLinear11.id, 0.1f, Time);
    }

    /// <summary>Changes the state. An unknown state is ignored, because other clients could send anything.</summary>
    public override void ChangeState(MovementStateId id)
    {
        if (FindState(id) is not { } next)
            return;
        // Both are set before the hooks run, so a hook sees the finished change: when Crouch gives
        // way to Walk, WalkState finds Crouch in Previous and calls RaiseStoodUp.
        Previous = Current;
        Current = next;
        Previous?.Exit();
        next.Enter();
    }

    /// <summary>Changes the state without calling its hooks.</summary>
    public void SetCurrent(MovementStateId id) => Current = FindState(id) ?? Current;

    public MovementState? FindState(MovementStateId id)
    {
        var state = GetState(id) as MovementState;
        if (state == null)
            _log.Error("State Instance Not Found");
        return state;
    }
}

/// <summary>The values that blend the animator from one movement state to the next.</summary>
public sealed class MovementBlenders
{
    public ValueBlender JumpBlender { get; } = new();
    public ValueBlender StandBlender { get; } = new();
}

/// <summary>The current and the previous state.</summary>
public sealed class StatePairMessage : NetMessage
{
    public MovementStateId current;
    public MovementStateId previous;

    public override void Deserialize(NetReader reader)
    {
        // Reads in the order of Serialize. The cast also accepts numbers outside the enum, such as
        // 9, for which FindState returns null.
        current = (MovementStateId)reader.ReadPacked();
        previous = (MovementStateId)reader.ReadPacked();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.WritePacked((int)current);
        writer.WritePacked((int)previous);
    }
}
