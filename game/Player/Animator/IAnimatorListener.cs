namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player's object that needs the pose of the current frame.</summary>
public interface IAnimatorListener
{
    /// <summary>Called when the bones can be read and changed, but only while the player is visible.</summary>
    void OnAnimatorEvaluated();

    /// <summary>Called when the animator's states have been updated, from input or from a snapshot.</summary>
    void OnAnimatorSynced();
}
