namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player that is told when a foot touches the ground.</summary>
public interface IFootstepListener
{
    void OnFootstep();

    /// <summary>The other foot touches the ground.</summary>
    void OnOffsetFootstep();

    /// <param name="speed">How fast the view turns, as a share of the speed of the arms' full offset.</param>
    void OnTurnSpeed(float speed);
}
