namespace Korvanth.Vashmere.Player;

/// <summary>A state of a state machine. Derived classes override the hooks.</summary>
/// <typeparam name="TId">The type that identifies states.</typeparam>
public abstract class State<TId>
    where TId : struct, Enum
{
    public TId Id { get; set; }

    /// <summary>When the state was entered. For another client's player, this is the time on that client's clock.</summary>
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
