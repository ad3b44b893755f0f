using Korvanth.Vashmere.Networking;

namespace Korvanth.Vashmere.Player;

/// <summary>Finds the state between two that were received. It never changes either of them.</summary>
public abstract class SnapshotInterpolator
{
    /// <param name="factor">0 gives the first state, 1 the second.</param>
    public abstract GameMessageBase Interpolate(GameMessageBase from, GameMessageBase to, float factor);
}
