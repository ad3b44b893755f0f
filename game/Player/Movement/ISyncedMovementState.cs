namespace Korvanth.Vashmere.Player;

/// <summary>A movement state whose data can be read and set as one message.</summary>
public interface ISyncedMovementState
{
    /// <summary>Returns the state's own data, not a copy.</summary>
    NetMessage GetStateMessage();
    void ApplyStateMessage(NetMessage message);
}
