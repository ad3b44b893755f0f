namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player's object that builds on the pose in which he aims.</summary>
public interface IAimListener
{
    /// <summary>The character's spine and head are turned.</summary>
    void OnCharacterAimApplied();

    /// <summary>The first-person view and the arms are in their places.</summary>
    void OnFirstPersonAimApplied();
}
