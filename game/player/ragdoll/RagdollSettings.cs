namespace Korvanth.Vashmere.Player;

/// <summary>How long ragdolls stay in a match.</summary>
public sealed class RagdollSettings
{
    /// <summary>Removes ragdolls after <see cref="Lifetime"/>, or as soon as nobody sees them.</summary>
    public bool AutoRelease = true;

    /// <summary>In seconds.</summary>
    public float Lifetime = 3;

    /// <summary>Also removes hidden ragdolls of players whom the local player has killed.</summary>
    public bool ReleaseLocalKills = true;
}
