namespace Korvanth.Vashmere.Player;

/// <summary>A movement state whose data can be read and replaced as one message.</summary>
public interface ISyncedMovementState
{
    /// <summary>The data itself, not a copy.</summary>
    NetMessage GetStateMessage();
    void ApplyStateMessage(NetMessage message);
}
