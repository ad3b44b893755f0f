namespace Korvanth.Vashmere.Match;

/// <summary>
/// One state of a match, such as the warm-up or a round. Every client enters, updates and leaves it. Only the master client publishes what
/// all clients share.
/// </summary>
public interface IGameStateHandler
{
    /// <summary>1 to 254, increasing during a match. Matchmaking looks for rooms with low numbers.</summary>
    byte Id { get; }

    /// <summary>Called once, when the match and its display exist.</summary>
    void Bind(GameController match);

    /// <summary>Called on the master client. Returns the room properties that are published with this state.</summary>
    Hashtable Init();

    void Enter();

    /// <summary>What to yield between two updates. Null waits for the next frame.</summary>
    object? UpdateInterval { get; }

    void Update();

    /// <summary>Called on the master client after each update. Returns true if the next state may begin.</summary>
    bool IsFinished();

    void Exit();

    /// <summary>Called on the master client. Returns the room properties that are published when the state ends.</summary>
    Hashtable ExitProperties();
}

/// <summary>Is told about the progress of the match.</summary>
public interface IGameStateListener
{
    /// <summary>The match has entered its first state.</summary>
    void OnGameInit();

    /// <summary>The match has left its last state.</summary>
    void OnGameFinished();

    void OnGameStateChanged(IGameStateHandler state);
}
