namespace Korvanth.Engine;

/// <summary>The clock for game code. All values except <see cref="Real"/> are constant during a frame.</summary>
public static class Time
{
    /// <summary>The duration of a physics step in seconds.</summary>
    public const float Step = 0.02f;

    internal static readonly PerApp<FrameClock> Clock = new(() => new FrameClock());

    /// <summary>Seconds of game time since the start. During a physics step the time of that step.</summary>
    public static float Now => (float)Clock.Value.Now;

    /// <summary>Seconds of game time since the last frame, always above 0 and at most 0.1. 0.02 during a physics step.</summary>
    public static float Delta => Clock.Value.Delta;

    /// <summary>Not affected by <see cref="Scale"/> or by the limit of a frame.</summary>
    public static float UnscaledNow => (float)Clock.Value.UnscaledNow;
    public static float UnscaledDelta => Clock.Value.UnscaledDelta;

    /// <summary>Also advances during a frame.</summary>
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

    /// <summary>After a long frame the game time falls behind, because everything would jump otherwise.</summary>
    public void Advance(double seconds)
    {
        FrameCount++;
        UnscaledDelta = (float)seconds;
        UnscaledNow += seconds;
        // Never 0, so that code can divide by it, even if the game is paused.
        Delta = Math.Clamp((float)seconds * Scale, 1e-6f, 0.1f);
        Now += Delta;
    }
}
