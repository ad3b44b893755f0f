namespace Korvanth.Vashmere.Match;

/// <summary>
/// One state of a match, such as the warm-up or a round. Every client of the room enters it, keeps it going and leaves it; what is
/// shared by all of them only the master decides and publishes.
/// </summary>
public interface IGameStateHandler
{
    /// <summary>1 to 254, growing as a match goes on: who searches for a match asks for low numbers.</summary>
    byte Id { get; }

    /// <summary>Once, when the match and its display stand.</summary>
    void Bind(GameController match);

    /// <summary>On the master: what is published together with this state.</summary>
    Hashtable Init();

    void Enter();

    /// <summary>What to yield between two updates. Null waits for the next frame.</summary>
    object? UpdateInterval { get; }

    void Update();

    /// <summary>On the master, after each update: the next state may begin.</summary>
    bool IsFinished();

    void Exit();

    /// <summary>On the master: what is published when this state is left.</summary>
    Hashtable ExitProperties();
}

/// <summary>Hears how far the match is.</summary>
public interface IGameStateListener
{
    /// <summary>The first state has been entered.</summary>
    void OnGameInit();

    /// <summary>There is no state after the last one.</summary>
    void OnGameFinished();

    void OnGameStateChanged(IGameStateHandler state);
}
