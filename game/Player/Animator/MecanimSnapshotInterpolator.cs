/*
 * Blends two snapshots into one reused result. The public method pairs up the layers and the
 * floats; each layer comes either from the layers of both snapshots or, if the newer one has a
 * history, from the rows around the wanted time. Both ways end in the last overload, which handles
 * a change of state.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>Interpolates an animator's state between two snapshots, even if the state has changed in between.</summary>
public sealed class MecanimSnapshotInterpolator : SnapshotInterpolator
{
    private readonly MecanimSnapshot _result = new() { Message = { Layers = [], Floats = [] } };

    /// <returns>The result, which is reused by the next call.</returns>
    public override MecanimSnapshot Interpolate(GameMessageBase from, GameMessageBase to, float factor)
    {
        var (older, newer, result) = (((MecanimSnapshot)from).Message, ((MecanimSnapshot)to).Message, _result.Message);
        (_result.Time, result.Time, result.LayerCount) = (from.Time, older.Time, older.LayerCount);
        if (result.Layers!.Length != newer.LayerCount)
            result.Layers = new LayerStateMessage[newer.LayerCount];
        for (var i = 0; i < Math.Min(older.LayerCount, newer.LayerCount); i++)
        {
            var layer = result.Layers[i] ??= new();
            if (newer.History == null)
                Interpolate(older.Layers![i], newer.Layers![i], factor, layer);
            else
                Interpolate(newer.History, i, Maths.Lerp(older.Time, newer.Time, factor), layer);
        }
        if (result.Floats!.Length != older.Floats!.Length)
            result.Floats = new float[older.Floats.Length];
        // Floats that the newer snapshot lacks keep their older value.
        older.Floats.CopyTo(result.Floats, 0);
        for (var i = 0; i < Math.Min(older.Floats.Length, newer.Floats!.Length); i++)
            result.Floats[i] = Maths.Lerp(older.Floats[i], newer.Floats[i], factor);
        return _result;
    }

    private static void Interpolate(LayerStateHistoryMessage history, int layer, float time, LayerStateMessage result)
    {
        // Needs at least one row, and rows in order of time. With rows at 1.0, 1.1 and 1.2 and a
        // time of 1.15, a is the second and b the third. Before the first row or after the last, a
        // and b are the same row, and the factor is set to 0 to avoid a division by zero.
        var next = history.rows.FindIndex(row => row[layer].Time > time);
        var b = history.rows[next < 0 ? ^1 : next]![layer];
        var a = next > 0 ? history.rows[next - 1]![layer] : b;
        Interpolate(a, b, a == b ? 0 : (time - a.Time) / (b.Time - a.Time), result);
    }

    private static void Interpolate(LayerStateMessage a, LayerStateMessage b, float factor, LayerStateMessage result)
    {
        result.CopyFrom(a);
        var time = result.Time = Maths.Lerp(a.Time, b.Time, factor);
        var (start, end) = (a.NormalizedTime, b.NormalizedTime);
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
            // The newer state hasn't begun yet at this time, so the older one runs on at its own
            // rate.
            end = start + a.TimeRate * (b.Time - a.Time);
            result.InTransition = false;
        }
        // Only the fraction of the progress is sent, so a loop looks like a step back as well: 0.9
        // to 0.1 becomes 0.9 to 1.1, which is 1.0 halfway.
        if (end < start)
            end++; // the state was restarted in between
        result.NormalizedTime = Maths.Lerp(start, end, factor);
    }
}
