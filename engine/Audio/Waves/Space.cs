using System.Runtime.Intrinsics;

namespace Korvanth.Engine.Sounds;

/// <summary>
/// The reverberation of a place: some early reflections, then sixteen connected delay lines. The size scales the delays, so that a large
/// place has separate echoes and a small room a dense reverberation.
/// </summary>
/// <param name="Size">1 for a large room.</param>
/// <param name="Decay">Seconds in which the reverberation falls by 60 dB.</param>
/// <param name="Bright">The frequency above which the reverberation fades faster.</param>
/// <param name="Early">The level of the first reflections relative to the reverberation.</param>
/// <param name="Delay">Seconds before the reverberation begins.</param>
public sealed record Space(double Size, double Decay, double Bright, double Early = 1, double Delay = 0)
{
    /// <summary>Plaster walls at 15 to 30 m without a roof: short, clear echoes.</summary>
    public static readonly Space Courtyard = new(1.5, 0.95, 3600, 1.1, 0.012);
    public static readonly Space Streets = new(2.4, 1.9, 1700, 0.8, 0.05);
    public static readonly Space Room = new(0.35, 0.45, 4200, 1.2);
    public static readonly Space Hall = new(1.2, 1.9, 5200, 0.4, 0.018);

    private const int Lines = 16;
    private static readonly double[] _milliseconds =
    [
        19.1,
        21.7,
        23.9,
        26.3,
        28.1,
        30.7,
        33.1,
        35.9,
        38.3,
        41.1,
        43.7,
        46.9,
        50.3,
        53.9,
        58.1,
        62.3,
    ];

    /// <summary>Returns only the reverberation, in stereo, long enough to fade out.</summary>
    public Wave Answer(Wave dry, double seconds = 0)
    {
        var wet = new Wave(dry.Seconds + Delay + (seconds > 0 ? seconds : Decay * 0.9), 2);
        AddEarly(dry, wet);
        AddTail(dry, wet);
        return wet;
    }

    private void AddEarly(Wave dry, Wave wet)
    {
        var dice = new Dice((ulong)(Size * 1000));
        for (var i = 0; i < 14; i++)
        {
            var at = Size * 0.045 * (0.12 + i / 14.0) * dice.Range(0.85, 1.15);
            var gain = 0.5 * Early * Math.Exp(-i / 7.0) * dice.Sign();
            wet.Mix(dry, at, gain, dice.Range(-0.9, 0.9));
        }
        wet.LowPass(Bright * 2.2, 0.5);
    }

    // All delay lines are processed together. They are a little apart in memory to avoid cache conflicts.
    private void AddTail(Wave dry, Wave wet)
    {
        const int Longest = 8192,
            Apart = Longest + 80,
            Half = Lines / 2;
        var lengths = _milliseconds.Select(ms => (int)Math.Min(Longest - 1, ms * Size * Wave.Rate / 1000)).ToArray();
        var keep = lengths.Select(l => (float)Math.Pow(10, -3.0 * l / (Decay * Wave.Rate))).ToArray();
        var dull = Vector256.Create((float)Math.Exp(-2 * Math.PI * Bright / Wave.Rate));
        var (keepA, keepB) = (Vector256.Create(keep, 0), Vector256.Create(keep, Half));
        var (lowA, lowB) = (Vector256<float>.Zero, Vector256<float>.Zero);
        var (even, odd) = (Vector256.Create(1f, 0, 1, 0, 1, 0, 1, 0), Vector256.Create(0f, 1, 0, 1, 0, 1, 0, 1));
        var (leftA, leftB) = (Vector256.Create(-1f, 0, 1, 0, 1, 0, -1, 0), Vector256.Create(1f, 0, 1, 0, -1, 0, 1, 0));
        var (rightA, rightB) = (Vector256.Create(0f, 1, 0, -1, 0, 1, 0, -1), Vector256.Create(0f, 1, 0, 1, 0, -1, 0, 1));

        var smeared = Diffuse(dry);
        var (inLeft, inRight, left, right) = (smeared[0], smeared[^1], wet.Channels[0], wet.Channels[1]);
        var memory = new float[Lines * Apart];
        Span<float> row = stackalloc float[Lines];
        var delay = (int)(Delay * Wave.Rate);

        for (var i = 0; i + delay < left.Length; i++)
        {
            for (var n = 0; n < Lines; n++)
                row[n] = memory[n * Apart + ((i - lengths[n]) & (Longest - 1))];

            var a = Vector256.Create<float>(row) * keepA;
            var b = Vector256.Create<float>(row[Half..]) * keepB;
            lowA = a + (lowA - a) * dull;
            lowB = b + (lowB - b) * dull;
            left[i + delay] += 0.35f * Vector256.Sum(lowA * leftA + lowB * leftB);
            right[i + delay] += 0.35f * Vector256.Sum(lowA * rightA + lowB * rightB);

            // A Householder matrix connects all delay lines.
            var common = Vector256.Create(Vector256.Sum(lowA + lowB) * (2f / Lines));
            var fresh = i < inLeft.Length ? even * (inLeft[i] * 0.5f) - odd * (inRight[i] * 0.5f) : Vector256<float>.Zero;
            (lowA - common + fresh).CopyTo(row);
            (lowB - common + fresh).CopyTo(row[Half..]);
            for (var n = 0; n < Lines; n++)
                memory[n * Apart + (i & (Longest - 1))] = row[n];
        }
    }

    // Spreads each transient over a few milliseconds, so that the reverberation does not begin with a rattle.
    private float[][] Diffuse(Wave dry)
    {
        var smeared = dry.Copy(0.03);
        foreach (var samples in smeared.Channels)
        foreach (var ms in (ReadOnlySpan<double>)[4.7, 3.3, 1.9, 0.73])
        {
            var line = new float[(int)(ms * Math.Min(1, Size) * Wave.Rate / 1000) + 1];
            for (int i = 0, place = 0; i < samples.Length; i++)
            {
                var old = line[place];
                var x = samples[i] + 0.62f * old;
                line[place] = x;
                samples[i] = old - 0.62f * x;
                if (++place == line.Length)
                    place = 0;
            }
        }
        return smeared.Channels;
    }
}
