using System.Runtime.InteropServices;

namespace Korvanth.Engine.Sounds;

/// <summary>
/// A sound at 48 kHz with one or two channels. Every operation changes it and returns it, so that calls can be chained. Times are in
/// seconds, frequencies in hertz.
/// </summary>
public sealed class Wave
{
    public const int Rate = 48000;

    public Wave(double seconds, int channels = 1) =>
        Channels = [.. Enumerable.Range(0, channels).Select(_ => new float[Math.Max(1, Frames(seconds))])];

    private Wave(float[][] channels) => Channels = channels;

    public float[][] Channels { get; private set; }

    public int Length => Channels[0].Length;

    public double Seconds => (double)Length / Rate;

    public bool IsStereo => Channels.Length == 2;

    public float Peak => Channels.Max(c => c.Max(MathF.Abs));

    public static Wave Of(double seconds, Func<double, double> value)
    {
        var wave = new Wave(seconds);
        var samples = wave.Channels[0];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (float)value((double)i / Rate);
        return wave;
    }

    /// <param name="more">Seconds of silence to add at the end.</param>
    public Wave Copy(double more = 0) =>
        new([
            .. Channels.Select(c =>
            {
                var copy = new float[c.Length + Frames(more)];
                c.CopyTo(copy, 0);
                return copy;
            }),
        ]);

    public Wave Gain(double factor) => Bend(x => x * (float)factor);

    public Wave Decibels(double db) => Gain(Math.Pow(10, db / 20));

    public Wave ToPeak(double peak) => Gain(peak / Math.Max(1e-9f, Peak));

    /// <summary>Applies a function to every sample, for clipping, folding and rectifying.</summary>
    public Wave Bend(Func<float, float> shape)
    {
        foreach (var samples in Channels)
            for (var i = 0; i < samples.Length; i++)
                samples[i] = shape(samples[i]);
        return this;
    }

    /// <summary>Soft saturation. A higher value makes the sound denser at the same peak level.</summary>
    public Wave Drive(double amount)
    {
        var (gain, makeUp) = ((float)amount, (float)(1 / Math.Tanh(amount)));
        return Bend(x => MathF.Tanh(x * gain) * makeUp);
    }

    /// <summary>Multiplies by an envelope. It is exact during the first 10 ms, and linear in small steps afterwards.</summary>
    public Wave Shape(Func<double, double> envelope)
    {
        const int Exact = Rate / 100,
            Step = 16;
        var (gain, change) = (0f, 0f);
        for (var i = 0; i < Length; i++)
        {
            if (i < Exact)
                gain = (float)envelope((double)i / Rate);
            else if (i % Step == 0)
            {
                gain = (float)envelope((double)i / Rate);
                change = ((float)envelope((double)Math.Min(i + Step, Length - 1) / Rate) - gain) / Step;
            }
            foreach (var samples in Channels)
                samples[i] *= gain;
            gain += i < Exact ? 0 : change;
        }
        return this;
    }

    public Wave FadeIn(double seconds) => Shape(t => t < seconds ? t / seconds : 1);

    /// <summary>Fades out at the end. Every sound needs it to avoid a click.</summary>
    public Wave FadeOut(double seconds)
    {
        var start = Seconds - seconds;
        return Shape(t => t <= start ? 1 : 0.5 + 0.5 * Math.Cos(Math.PI * (t - start) / seconds));
    }

    /// <summary>Adds another sound at a time and extends this one if necessary. The panorama is between -1 (left) and 1.</summary>
    public Wave Mix(Wave other, double at = 0, double gain = 1, double pan = 0)
    {
        var start = Frames(at);
        if (start + other.Length > Length)
            Resize(start + other.Length);

        for (var c = 0; c < Channels.Length; c++)
            Add(other.Channels[Math.Min(c, other.Channels.Length - 1)], Channels[c].AsSpan(start), (float)(gain * Side(c, pan)));
        return this;
    }

    /// <summary>Like <see cref="Mix"/>, but continues at the beginning instead of extending the sound. For loops.</summary>
    public Wave MixAround(Wave other, double at = 0, double gain = 1, double pan = 0)
    {
        var start = (Frames(at) % Length + Length) % Length;
        for (var c = 0; c < Channels.Length; c++)
        {
            ReadOnlySpan<float> rest = other.Channels[Math.Min(c, other.Channels.Length - 1)];
            for (var place = start; rest.Length > 0; place = 0)
            {
                var piece = rest[..Math.Min(rest.Length, Length - place)];
                Add(piece, Channels[c].AsSpan(place), (float)(gain * Side(c, pan)));
                rest = rest[piece.Length..];
            }
        }
        return this;
    }

    public Wave Stereo()
    {
        if (!IsStereo)
            Channels = [Channels[0], (float[])Channels[0].Clone()];
        return this;
    }

    public Wave Mono()
    {
        if (IsStereo)
            Channels =
            [
                [.. Channels[0].Zip(Channels[1], (l, r) => 0.5f * (l + r))],
            ];
        return this;
    }

    /// <summary>Creates a seamless loop of this length by fading its end into its beginning.</summary>
    public Wave Looped(double seconds)
    {
        var over = Seconds - seconds;
        var tail = new Wave([.. Channels.Select(c => c[Frames(seconds)..])]).Shape(t => Math.Cos(Math.PI / 2 * Math.Min(1, t / over)));
        return Lasting(seconds).Shape(t => t < over ? Math.Sin(Math.PI / 2 * t / over) : 1).Mix(tail);
    }

    public Wave Lasting(double seconds)
    {
        Resize(Frames(seconds));
        return this;
    }

    /// <summary>Removes the end if it is more than 66 dB below the peak.</summary>
    public Wave Trim()
    {
        var floor = Peak * 0.0005f;
        var last = Channels.Max(c => Array.FindLastIndex(c, x => MathF.Abs(x) > floor));
        Resize(Math.Max(64, Math.Min(Length, last + Rate / 100)));
        return FadeOut(Math.Min(0.02, Seconds / 2));
    }

    private static int Frames(double seconds) => (int)Math.Round(seconds * Rate);

    private double Side(int channel, double pan) =>
        !IsStereo ? 1 : Math.Sqrt(2) * (channel == 0 ? Math.Cos((pan + 1) * Math.PI / 4) : Math.Sin((pan + 1) * Math.PI / 4));

    private static void Add(ReadOnlySpan<float> from, Span<float> to, float gain)
    {
        var many = MemoryMarshal.Cast<float, Vector<float>>(from);
        var sums = MemoryMarshal.Cast<float, Vector<float>>(to);
        for (var i = 0; i < many.Length; i++)
            sums[i] += many[i] * gain;
        for (var i = many.Length * Vector<float>.Count; i < from.Length; i++)
            to[i] += from[i] * gain;
    }

    private void Resize(int length) =>
        Channels = [
            .. Channels.Select(c =>
            {
                Array.Resize(ref c, length);
                return c;
            }),
        ];
}
