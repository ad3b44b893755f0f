namespace Korvanth.Vashmere.Match;

/// <summary>The base class of states. By default a state publishes nothing and does nothing.</summary>
public abstract class GameStateHandler : IGameStateHandler
{
    public abstract byte Id { get; }

    public abstract void Bind(GameController match);

    public virtual Hashtable Init() => [];

    public virtual void Enter() => OnEnter();

    protected virtual void OnEnter() { }

    public virtual object? UpdateInterval => null;

    public virtual void Update() { }

    public abstract bool IsFinished();

    public virtual void Exit() => OnExit();

    protected virtual void OnExit() { }

    public virtual Hashtable ExitProperties() => [];
}
