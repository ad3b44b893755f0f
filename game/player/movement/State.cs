namespace Korvanth.Vashmere.Player;

/// <summary>Something that one does for a while. What is done stands in the hooks of those that derive from it.</summary>
/// <typeparam name="TId">Names the states of a machine.</typeparam>
public abstract class State<TId>
    where TId : struct, Enum
{
    public TId Id { get; set; }

    /// <summary>On the state's own clock. Whoever plays another client's states sets it to theirs.</summary>
    public float EnterTime { get; set; }
    public float CurrentTime => GetTime();
    public float TimeInState => CurrentTime - EnterTime;

    protected virtual float GetTime() => -1;

    public virtual void Enter()
    {
        EnterTime = CurrentTime;
        OnEnter();
    }

    public virtual void Exit() => OnExit();

    public virtual void Tick()
    {
        OnTick();
        AfterTick();
    }

    /// <summary>After the owner has worked with the tick's results.</summary>
    public virtual void PostTick() => OnPostTick();

    protected virtual void OnEnter() { }

    protected virtual void OnExit() { }

    protected virtual void OnTick() { }

    protected virtual void AfterTick() { }

    protected virtual void OnPostTick() { }
}
