namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player that needs the animated pose of this frame.</summary>
public interface IAnimatorListener
{
    /// <summary>Bones can be read and changed now. Only called while the player is visible.</summary>
    void OnAnimatorEvaluated();

    /// <summary>The animator has the state of this frame, from input or from a snapshot.</summary>
    void OnAnimatorSynced();
}
