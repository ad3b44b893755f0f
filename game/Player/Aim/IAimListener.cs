namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player that needs the finished aiming pose.</summary>
public interface IAimListener
{
    /// <summary>Called when the character's spine and head have been turned.</summary>
    void OnCharacterAimApplied();

    /// <summary>Called when the first-person camera and arms are in position.</summary>
    void OnFirstPersonAimApplied();
}
