namespace Korvanth.Vashmere.Player;

/// <summary>A component of the player's object that needs the finished aiming pose.</summary>
public interface IAimListener
{
    /// <summary>The character's spine and head are turned.</summary>
    void OnCharacterAimApplied();

    /// <summary>The first-person view and the arms are in their places.</summary>
    void OnFirstPersonAimApplied();
}
