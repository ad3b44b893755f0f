namespace Korvanth.Vashmere.Player;

/// <summary>A state machine. Its owner calls both ticks.</summary>
/// <typeparam name="TId">The type that identifies states.</typeparam>
public abstract class StateMachine<TId>
    where TId : struct, Enum
{
    protected List<State<TId>> States { get; } = [];
    public State<TId>? Current { get; set; }
    public State<TId>? Previous { get; set; }

    /// <summary>
    /// Updates the current state. If it changes the state, that takes effect at once, but its own tick still runs to the end.
    /// </summary>
    public virtual void Tick() => Current?.Tick();

    /// <summary>Updates the state that was current at the end of the tick.</summary>
    public virtual void PostTick() => Current?.PostTick();

    /// <summary>Changes the state. Changing to the current state leaves and enters it again.</summary>
    public abstract void ChangeState(TId id);

    public virtual State<TId>? GetState(TId id)
    {
        foreach (var state in States)
            if (EqualityComparer<TId>.Default.Equals(state.Id, id))
                return state;
        return null;
    }
}
