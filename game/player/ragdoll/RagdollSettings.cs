namespace Korvanth.Vashmere.Player;

/// <summary>How long the dead stay in a match.</summary>
public sealed class RagdollSettings
{
    /// <summary>They go by themselves: after <see cref="Lifetime"/>, or as soon as nobody sees them.</summary>
    public bool AutoRelease = true;

    /// <summary>Seconds.</summary>
    public float Lifetime = 3;

    /// <summary>Bodies of players whom the local player has killed are removed as well when they are out of sight.</summary>
    public bool ReleaseLocalKills = true;
}
