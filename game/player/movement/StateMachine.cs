namespace Korvanth.Vashmere.Player;

/// <summary>Has several states, of which one is current. The owner calls both ticks.</summary>
/// <typeparam name="TId">The type of the states' ids.</typeparam>
public abstract class StateMachine<TId>
    where TId : struct, Enum
{
    protected List<State<TId>> States { get; } = [];
    public State<TId>? Current { get; set; }
    public State<TId>? Previous { get; set; }

    /// <summary>A change during the tick takes effect at once, while the old state finishes its tick.</summary>
    public virtual void Tick() => Current?.Tick();

    /// <summary>Called on the state that is current after the tick.</summary>
    public virtual void PostTick() => Current?.PostTick();

    /// <summary>A change to the current state leaves and enters it again.</summary>
    public abstract void ChangeState(TId id);

    public virtual State<TId>? GetState(TId id)
    {
        foreach (var state in States)
            if (EqualityComparer<TId>.Default.Equals(state.Id, id))
                return state;
        return null;
    }
}
