namespace Korvanth.Engine.Sounds;

/// <summary>Envelopes and slides: functions over time for <see cref="Wave.Shape"/> and for filters.</summary>
public static class Curves
{
    /// <summary>Rises during the attack, then falls to 1/e in each decay time.</summary>
    public static Func<double, double> Hit(double attack, double decay) => t => t < attack ? t / attack : Math.Exp((attack - t) / decay);

    /// <summary>Falls quickly at first and slowly afterwards, like most real sounds.</summary>
    public static Func<double, double> Hit(double attack, double fast, double slow, double slowShare) =>
        t => t < attack ? t / attack : (1 - slowShare) * Math.Exp((attack - t) / fast) + slowShare * Math.Exp((attack - t) / slow);

    /// <summary>Rises and falls like a bell curve.</summary>
    public static Func<double, double> Swell(double middle, double width) =>
        t => Math.Exp(-(t - middle) * (t - middle) / (2 * width * width));

    /// <summary>Approaches the second value by 1/e in each time constant.</summary>
    public static Func<double, double> Glide(double from, double to, double time) => t => to + (from - to) * Math.Exp(-t / time);

    /// <summary>Straight lines between points. The first and last values are constant outside.</summary>
    public static Func<double, double> Lines(params (double Time, double Value)[] points) =>
        t =>
        {
            for (var i = 1; i < points.Length; i++)
                if (t < points[i].Time)
                {
                    var (a, b) = (points[i - 1], points[i]);
                    return t <= a.Time ? a.Value : a.Value + (b.Value - a.Value) * (t - a.Time) / (b.Time - a.Time);
                }
            return points[^1].Value;
        };

    /// <summary>A slow random movement between 0 and 1 that returns to its start after the period.</summary>
    public static Func<double, double> Wander(Dice dice, double period, int turns)
    {
        var values = Enumerable.Range(0, turns).Select(_ => dice.Next()).ToArray();
        return t =>
        {
            var place = t / period * turns % turns;
            var i = (int)place;
            var mix = 0.5 - 0.5 * Math.Cos(Math.PI * (place - i));
            return values[i] + (values[(i + 1) % turns] - values[i]) * mix;
        };
    }
}
