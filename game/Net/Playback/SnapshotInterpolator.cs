namespace Korvanth.Vashmere.Player;

/// <summary>Interpolates between two received states without changing them.</summary>
public abstract class SnapshotInterpolator
{
    /// <param name="factor">From 0 (the first state) to 1 (the second).</param>
    public abstract GameMessageBase Interpolate(GameMessageBase from, GameMessageBase to, float factor);
}
