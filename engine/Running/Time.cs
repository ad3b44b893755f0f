namespace Korvanth.Engine;

/// <summary>The clock of game code. All values stand still within a frame but <see cref="Real"/>.</summary>
public static class Time
{
    /// <summary>Seconds of a physics step.</summary>
    public const float Step = 0.02f;

    internal static readonly PerApp<FrameClock> Clock = new(() => new FrameClock());

    /// <summary>Game seconds since the start; within a physics step the step's own time.</summary>
    public static float Now => (float)Clock.Value.Now;

    /// <summary>Game seconds of this frame: above 0 and 0.1 at the most. Within a physics step 0.02.</summary>
    public static float Delta => Clock.Value.Delta;

    /// <summary>Touched neither by <see cref="Scale"/> nor by the limit of a frame.</summary>
    public static float UnscaledNow => (float)Clock.Value.UnscaledNow;
    public static float UnscaledDelta => Clock.Value.UnscaledDelta;

    /// <summary>Advances within a frame.</summary>
    public static double Real => Clock.Value.Real;

    public static float Scale
    {
        get => Clock.Value.Scale;
        set => Clock.Value.Scale = Math.Max(0, value);
    }

    public static int FrameCount => Clock.Value.FrameCount;
}

internal sealed class FrameClock
{
    private readonly TimeProvider _clock = AppScope.Current.Clock;
    private readonly long _start = AppScope.Current.Clock.GetTimestamp();

    public double Now;
    public float Delta = Time.Step;
    public double UnscaledNow;
    public float UnscaledDelta = Time.Step;
    public float Scale = 1;
    public int FrameCount;
    public double Real => _clock.GetElapsedTime(_start).TotalSeconds;

    /// <summary>After a hitch game time stays behind; everything else would jump.</summary>
    public void Advance(double seconds)
    {
        FrameCount++;
        UnscaledDelta = (float)seconds;
        UnscaledNow += seconds;
        // Who divides by it must not fail, not even while time stands still.
        Delta = Math.Clamp((float)seconds * Scale, 1e-6f, 0.1f);
        Now += Delta;
    }
}
