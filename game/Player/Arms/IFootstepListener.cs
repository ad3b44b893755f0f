namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player that is told when a foot touches the ground.</summary>
public interface IFootstepListener
{
    void OnFootstep();

    /// <summary>Called when the other foot touches the ground.</summary>
    void OnOffsetFootstep();

    /// <param name="speed">The speed of the view as a fraction of that at which the arms sway fully.</param>
    void OnTurnSpeed(float speed);
}
