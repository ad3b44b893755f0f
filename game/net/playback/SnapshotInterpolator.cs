using Korvanth.Vashmere.Networking;

namespace Korvanth.Vashmere.Player;

/// <summary>Computes the state between two received ones without changing them.</summary>
public abstract class SnapshotInterpolator
{
    /// <param name="factor">0 returns the first state, 1 the second.</param>
    public abstract GameMessageBase Interpolate(GameMessageBase from, GameMessageBase to, float factor);
}
