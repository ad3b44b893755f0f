namespace Korvanth.Engine;

/// <summary>The current state of an animator layer.</summary>
/// <param name="Hash">The hash of the short name.</param>
/// <param name="Time">As a multiple of the length, including completed loops.</param>
/// <param name="Length">Seconds at normal speed.</param>
public readonly record struct StateInfo(int Hash, int FullHash, float Time, float Length, float Speed, float SpeedMultiplier)
{
    /// <param name="name">The short name or the one with the layer: "Idle" or "Body.Idle".</param>
    public bool IsName(string name) => Animator.Hash(name) is var hash && (hash == Hash || hash == FullHash);
}

/// <summary>A running transition between two states.</summary>
/// <param name="Name">Defined in the graph. Empty for a transition that was started by code.</param>
public readonly record struct TransitionInfo(string Name, int NameHash);
