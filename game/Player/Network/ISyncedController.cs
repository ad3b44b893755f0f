namespace Korvanth.Vashmere.Player;

/// <summary>
/// A controller with a synchronized state. On the player's own client it gets input once a frame and provides its state several times a
/// second. On other clients it only receives states, once a frame.
/// </summary>
public interface ISyncedController<TSnapshot, TInput>
    where TSnapshot : GameMessageBase
{
    void ApplySnapshot(TSnapshot snapshot);

    /// <summary>Returns the current state. The next call may reuse the object.</summary>
    TSnapshot GetSnapshot();

    /// <param name="deltaTime">The length of this step in seconds.</param>
    /// <param name="time">The player's clock at the end of this step.</param>
    void ApplyInput(TInput input, float deltaTime, float time);
}
