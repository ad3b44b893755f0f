namespace Korvanth.Engine;

/// <summary>What a layer of an animator plays.</summary>
/// <param name="Hash">of the short name</param>
/// <param name="Time">in lengths; counts the loops</param>
/// <param name="Length">seconds at speed 1</param>
public readonly record struct StateInfo(int Hash, int FullHash, float Time, float Length, float Speed, float SpeedMultiplier)
{
    /// <param name="name">short, or with its layer: "Idle" or "Body.Idle"</param>
    public bool IsName(string name) => Animator.Hash(name) is var hash && (hash == Hash || hash == FullHash);
}

/// <summary>A change from one state to the next that is under way.</summary>
/// <param name="Name">Set by the graph's author. Empty for a fade that code began.</param>
/// <param name="Progress">0 to 1</param>
/// <param name="Duration">seconds</param>
public readonly record struct TransitionInfo(string Name, int NameHash, float Progress, float Duration);
