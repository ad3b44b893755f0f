namespace Korvanth.Vashmere.Player;

/// <summary>How long dead bodies stay in a match.</summary>
public sealed class RagdollSettings
{
    /// <summary>Whether they are removed after <see cref="Lifetime"/>, or earlier when they are not visible.</summary>
    public bool AutoRelease = true;

    /// <summary>In seconds.</summary>
    public float Lifetime = 3;

    /// <summary>Whether players whom the local player has killed are also removed early when they are not visible.</summary>
    public bool ReleaseLocalKills = true;
}
