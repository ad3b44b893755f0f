namespace Korvanth.Vashmere.Player;

/// <summary>Has several states and is in one of them. Its owner calls both ticks.</summary>
/// <typeparam name="TId">Names the states.</typeparam>
public abstract class StateMachine<TId>
    where TId : struct, Enum
{
    protected List<State<TId>> States { get; } = [];
    public State<TId>? Current { get; set; }
    public State<TId>? Previous { get; set; }

    /// <summary>A change within the tick acts at once; the old state still finishes what it does.</summary>
    public virtual void Tick() => Current?.Tick();

    /// <summary>Reaches the state in which the tick has ended.</summary>
    public virtual void PostTick() => Current?.PostTick();

    /// <summary>A change to the present state leaves it and enters it anew.</summary>
    public abstract void ChangeState(TId id);

    public virtual State<TId>? GetState(TId id)
    {
        foreach (var state in States)
            if (EqualityComparer<TId>.Default.Equals(state.Id, id))
                return state;
        return null;
    }
}
