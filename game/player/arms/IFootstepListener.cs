namespace Korvanth.Vashmere.Player;

/// <summary>A component of the player's object that is told when a foot touches the ground.</summary>
public interface IFootstepListener
{
    void OnFootstep();

    /// <summary>The other foot.</summary>
    void OnOffsetFootstep();

    /// <param name="speed">How fast the view turns, as a share of the speed at which the arms sway fully.</param>
    void OnTurnSpeed(float speed);
}
