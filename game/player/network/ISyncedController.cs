namespace Korvanth.Vashmere.Player;

/// <summary>
/// A controller whose state is sent to other clients. On the player's own client it gets input once a frame and is asked for its state
/// several times a second. On other clients it only gets states, once a frame.
/// </summary>
public interface ISyncedController<TSnapshot, TInput>
    where TSnapshot : GameMessageBase
{
    void ApplySnapshot(TSnapshot snapshot);

    /// <summary>The next call may reuse the same object.</summary>
    TSnapshot GetSnapshot();

    /// <param name="deltaTime">Seconds of this step.</param>
    /// <param name="time">The player's own clock at the end of this step.</param>
    void ApplyInput(TInput input, float deltaTime, float time);
}
