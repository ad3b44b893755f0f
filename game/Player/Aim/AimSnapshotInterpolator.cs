/*
 * Blends two aim snapshots into one pose for a moment between them. Interpolate mixes the stance,
 * spine and weapon values by the factor, then takes pitch and yaw either from the timed samples or
 * from the two plain angle pairs. The sample path works with the blended time instead of the
 * factor, so sample times and snapshot times have to share one clock.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>
/// Interpolates a player's aim between two snapshots. It uses the samples from the time in between, if there are any.
/// </summary>
public sealed class AimSnapshotInterpolator : SnapshotInterpolator
{
    private readonly StateSyncMessage _result = new();

    /// <returns>The result, which is reused by the next call.</returns>
    public override StateSyncMessage Interpolate(GameMessageBase from, GameMessageBase to, float factor)
    {
        var (a, b) = ((StateSyncMessage)from, (StateSyncMessage)to);
        var (older, newer, between) = (a.aimingData, b.aimingData, _result.aimingData);
        _result.Time = Maths.Lerp(a.Time, b.Time, factor);
        between.stanceBlend = Maths.Lerp(older.stanceBlend, newer.stanceBlend, factor);
        between.spineRoll = Maths.Lerp(older.spineRoll, newer.spineRoll, factor);
        between.weaponTransition = Maths.Lerp(older.weaponTransition, newer.weaponTransition, factor);
        between.standShare = Maths.Lerp(older.standShare, newer.standShare, factor);
        between.weaponOffset.pos = Maths.Lerp(older.weaponOffset.pos, newer.weaponOffset.pos, factor);
        between.weaponOffset.rot = MathUtils.LerpAngles(older.weaponOffset.rot, newer.weaponOffset.rot, factor);
        // The older snapshot alone picks the path, so AlongSamples must cope with a newer one that
        // has no samples.
        var (pitch, yaw) = a.hasSamples ? AlongSamples(a, b, _result.Time) : Newest(a, b, factor);
        between.lookAngles = new(pitch, 0, 0);
        between.bodyAngles = new(0, yaw, 0);
        return _result;
    }

    /// <summary>Returns the index of the first sample after a time, or -1.</summary>
    public static int FindFirstLater(float time, float[] times) => Array.FindIndex(times, sample => sample > time);

    private static (float Pitch, float Yaw) Newest(StateSyncMessage a, StateSyncMessage b, float factor) =>
        (Maths.LerpAngle(a.pitch, b.pitch, factor), Maths.LerpAngle(a.yaw, b.yaw, factor));

    /// <summary>
    /// Sample times must ascend. With b sampled at 10, 20 and 30, time 25 finds index 2 and blends
    /// samples 1 and 2 halfway. A time before 10 blends from a's last sample, and 30 or later holds
    /// b's last one.
    /// </summary>
    private static (float Pitch, float Yaw) AlongSamples(StateSyncMessage a, StateSyncMessage b, float time)
    {
        // With nothing in b to move towards, the aim rests on a's last sample.
        if (b.sampleTimes.Length == 0)
            return a.sampleTimes.Length == 0 ? (0, 0) : Sample(a, a.sampleTimes.Length - 1);
        return FindFirstLater(time, b.sampleTimes) switch
        {
            -1 => Sample(b, b.sampleTimes.Length - 1),
            0 when a.sampleTimes.Length == 0 => Sample(b, 0),
            0 => Between(a, a.sampleTimes.Length - 1, b, 0, time),
            var next => Between(b, next - 1, b, next, time),
        };
    }

    private static (float Pitch, float Yaw) Sample(StateSyncMessage of, int i) => (of.pitchSamples[i], of.yawSamples[i]);

    private static (float Pitch, float Yaw) Between(StateSyncMessage a, int i, StateSyncMessage b, int j, float time)
    {
        var span = b.sampleTimes[j] - a.sampleTimes[i];
        // Samples with equal times leave no span to divide by, so the second one is taken whole.
        var factor = span > 0 ? (time - a.sampleTimes[i]) / span : 1;
        return (Maths.LerpAngle(a.pitchSamples[i], b.pitchSamples[j], factor), Maths.LerpAngle(a.yawSamples[i], b.yawSamples[j], factor));
    }
}
