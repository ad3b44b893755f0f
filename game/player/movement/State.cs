namespace Korvanth.Vashmere.Player;

/// <summary>A state of a <see cref="StateMachine{TId}"/>. Derived classes override its methods.</summary>
/// <typeparam name="TId">The type of the states' ids.</typeparam>
public abstract class State<TId>
    where TId : struct, Enum
{
    public TId Id { get; set; }

    /// <summary>On the state's own clock. For remote players it is set to the time of their client.</summary>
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

    /// <summary>Called after the owner has used the results of the tick.</summary>
    public virtual void PostTick() => OnPostTick();

    protected virtual void OnEnter() { }

    protected virtual void OnExit() { }

    protected virtual void OnTick() { }

    protected virtual void AfterTick() { }

    protected virtual void OnPostTick() { }
}
