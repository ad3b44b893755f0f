namespace Korvanth.Vashmere.Player;

/// <summary>How long the dead stay in a match.</summary>
public sealed class RagdollSettings
{
    /// <summary>They go by themselves: after <see cref="Lifetime"/>, or as soon as nobody sees them.</summary>
    public bool AutoRelease = true;

    /// <summary>Seconds.</summary>
    public float Lifetime = 3;

    /// <summary>Also those whom the local player has killed go when he does not see them.</summary>
    public bool ReleaseLocalKills = true;
}
