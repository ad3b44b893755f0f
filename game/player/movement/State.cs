namespace Korvanth.Vashmere.Player;

/// <summary>A state that lasts for a while. Derived classes put what happens in it into the hooks.</summary>
/// <typeparam name="TId">Names the states of a machine.</typeparam>
public abstract class State<TId>
    where TId : struct, Enum
{
    public TId Id { get; set; }

    /// <summary>On the state's own clock. Playback of another client's states sets it to that client's time.</summary>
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
