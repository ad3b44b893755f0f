namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player's object that wants to know when his feet touch the ground.</summary>
public interface IFootstepListener
{
    void OnFootstep();

    /// <summary>The other foot.</summary>
    void OnOffsetFootstep();

    /// <param name="speed">How fast his view turns, as a share of the speed at which the arms sway fully.</param>
    void OnTurnSpeed(float speed);
}
