namespace Korvanth.Vashmere.Match;

/// <summary>
/// A state of a match, such as the warm-up or a round. Every client enters, updates and leaves it, but only the master client decides
/// and publishes what all clients share.
/// </summary>
public interface IGameStateHandler
{
    /// <summary>
    /// From 1 to 254. Later states have higher numbers, because players who search for a match get one with a low number.
    /// </summary>
    byte Id { get; }

    /// <summary>Called once, when the match and its screens exist.</summary>
    void Bind(GameController match);

    /// <summary>Returns the properties that the master client publishes with this state.</summary>
    Hashtable Init();

    void Enter();

    /// <summary>What to yield between two updates. Null waits for the next frame.</summary>
    object? UpdateInterval { get; }

    void Update();

    /// <summary>Whether the next state can begin. Called on the master client after each update.</summary>
    bool IsFinished();

    void Exit();

    /// <summary>Returns the properties that the master client publishes when this state ends.</summary>
    Hashtable ExitProperties();
}

/// <summary>Is told about the states of the match.</summary>
public interface IGameStateListener
{
    /// <summary>Called when the first state has been entered.</summary>
    void OnGameInit();

    /// <summary>Called when the last state has ended.</summary>
    void OnGameFinished();

    void OnGameStateChanged(IGameStateHandler state);
}
