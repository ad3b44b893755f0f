/*
 * Builds the animator state to show between two snapshots, leaving both unchanged. Floats are
 * blended directly. Each layer is blended from the two snapshots, or, if the newer one carries a
 * history, from the two history rows around the wanted time. Both ways end in InterpolateLayer,
 * which decides which state is visible.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>Interpolates an animator's state between two snapshots, even if the state has changed in between.</summary>
public sealed class MecanimSnapshotInterpolator : SnapshotInterpolator
{
    public override MecanimSnapshot Interpolate(GameMessageBase from, GameMessageBase to, float factor)
    {
        var (older, newer) = (((MecanimSnapshot)from).Message, ((MecanimSnapshot)to).Message);
        var result = ((MecanimSnapshot)from).Clone();
        var layers = result.Message.Layers = new LayerStateMessage[newer.LayerCount];
        for (var i = 0; i < Math.Min(older.LayerCount, newer.LayerCount); i++)
            layers[i] =
                newer.History == null
                    ? InterpolateLayer(older.Layers![i], newer.Layers![i], factor)
                    : FindLayer(newer.History, i, Maths.Lerp(older.Time, newer.Time, factor));
        // Floats without a counterpart in the newer message keep the older value from the clone.
        for (var i = 0; i < Math.Min(older.Floats!.Length, newer.Floats!.Length); i++)
            result.Message.Floats![i] = Maths.Lerp(older.Floats[i], newer.Floats[i], factor);
        return result;
    }

    private static LayerStateMessage FindLayer(LayerStateHistoryMessage history, int layer, float time)
    {
        // With rows at 1.0, 1.1 and 1.2, time 1.15 finds index 2 and blends the last two by half.
        // Before the first row or after the last, a and b are the same row, and factor 0 avoids
        // dividing by zero.
        var next = history.rows.FindIndex(row => row![layer].Time > time);
        var b = history.rows[next < 0 ? ^1 : next]![layer];
        var a = next > 0 ? history.rows[next - 1]![layer] : b;
        return InterpolateLayer(a, b, a == b ? 0 : (time - a.Time) / (b.Time - a.Time));
    }

    private static LayerStateMessage InterpolateLayer(LayerStateMessage a, LayerStateMessage b, float factor)
    {
        var result = a.Clone();
        var time = result.Time = Maths.Lerp(a.Time, b.Time, factor);
        var (start, end) = (a.NormalizedTime, b.NormalizedTime);
        // If the states differ, the newer one shows only after its EnterTime. Its start is
        // reckoned backwards: end 0.5, rate 2 and 0.1 seconds give 0.3.
        if (a.StateHash == b.StateHash)
            result.InTransition = a.InTransition && time < a.EnterTime + a.TransitionDuration;
        else if (time > b.EnterTime)
        {
            // Assume that the new state had begun before the older snapshot.
            start = end - (b.Time - a.Time) * b.TimeRate;
            result.StateHash = b.StateHash;
            result.InTransition = b.InTransition && time < b.EnterTime + b.TransitionDuration;
            if (result.InTransition)
                (result.TransitionDuration, result.TransitionOffset) = (b.TransitionDuration, b.TransitionOffset);
        }
        else
        {
            // Until then the older state runs on at its own rate.
            end = start + a.TimeRate * (b.Time - a.Time);
            result.InTransition = false;
        }
        // From 0.9 to 0.1, end becomes 1.1, so halfway gives 1.0 instead of running backwards to
        // 0.5.
        if (end < start)
            end++; // the state was restarted in between
        result.NormalizedTime = Maths.Lerp(start, end, factor);
        return result;
    }
}
