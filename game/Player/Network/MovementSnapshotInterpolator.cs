namespace Korvanth.Vashmere.Player;

/// <summary>
/// Interpolates a player's position between two snapshots. The movement state changes exactly when it did on their client.
/// </summary>
public sealed class MovementSnapshotInterpolator : SnapshotInterpolator
{
    private readonly MovementSnapshot _result = new();

    /// <returns>The result, which is reused by the next call.</returns>
    public override MovementSnapshot Interpolate(GameMessageBase from, GameMessageBase to, float factor)
    {
        var (a, b) = ((MovementSnapshot)from, (MovementSnapshot)to);
        _result.Time = Maths.Lerp(a.Time, b.Time, factor);
        _result.Position = Maths.Lerp(a.Position, b.Position, factor);
        _result.Rotation = MathUtils.LerpAngles(a.Rotation, b.Rotation, factor);
        _result.Velocity = Maths.Lerp(a.Velocity, b.Velocity, factor);
        var state = a.StateId != b.StateId && _result.Time > b.StateStartTime ? b : a;
        (_result.StateId, _result.StateStartTime) = (state.StateId, state.StateStartTime);
        _result.StateEvents = b.StateEvents;
        return _result;
    }
}
