namespace Korvanth.Vashmere.Player;

/// <summary>A state whose working data can be taken out and put back as one message.</summary>
public interface ISyncedMovementState
{
    /// <summary>The data themselves, not a copy.</summary>
    NetMessage GetStateMessage();
    void ApplyStateMessage(NetMessage message);
}
