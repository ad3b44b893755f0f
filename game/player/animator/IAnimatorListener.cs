namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player's object that builds on the pose of this frame.</summary>
public interface IAnimatorListener
{
    /// <summary>Bones can be read and written now. Only while the player is visible.</summary>
    void OnAnimatorEvaluated();

    /// <summary>The animator's states are those of this frame, from input or from a snapshot.</summary>
    void OnAnimatorSynced();
}
