namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player that needs the finished aiming pose.</summary>
public interface IAimListener
{
    /// <summary>The character's spine and head were rotated.</summary>
    void OnCharacterAimApplied();

    /// <summary>The first-person view and the arms were positioned.</summary>
    void OnFirstPersonAimApplied();
}
