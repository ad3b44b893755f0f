/*
 * Blends the moving values of two snapshots, while the discrete state is taken whole from one of
 * them.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>Where a player was between two snapshots. His feet change their state exactly when he changed it.</summary>
public sealed class MovementSnapshotInterpolator : SnapshotInterpolator
{
    public override GameMessageBase Interpolate(GameMessageBase from, GameMessageBase to, float factor)
    {
        var (a, b) = ((MovementSnapshot)from, (MovementSnapshot)to);
        var time = Maths.Lerp(a.Time, b.Time, factor);
        // With times 10 and 10.1 and a new state since 10.04, factor 0.3 gives 10.03 and keeps a's
        // state, while 0.5 gives 10.05 and takes b's.
        var state = a.StateId != b.StateId && time > b.StateStartTime ? b : a;
        return new MovementSnapshot
        {
            Time = time,
            Position = Maths.Lerp(a.Position, b.Position, factor),
            Rotation = MathUtils.LerpAngles(a.Rotation, b.Rotation, factor),
            Velocity = Maths.Lerp(a.Velocity, b.Velocity, factor),
            StateId = state.StateId,
            StateStartTime = state.StateStartTime,
            StateEvents = b.StateEvents,
        };
    }
}
