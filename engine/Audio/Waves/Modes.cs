namespace Korvanth.Engine.Sounds;

/// <summary>
/// The resonances of a solid object. An impact makes it ring, noise makes it scrape. High frequencies end first, and every impact sounds a
/// little different.
/// </summary>
/// <param name="Ratios">The frequencies relative to the first one.</param>
/// <param name="Ring">Seconds in which a resonance at 1 kHz falls to 1/e.</param>
/// <param name="Damping">0 for the same duration at all frequencies, 1 for half the duration with each octave.</param>
public sealed record Modes(double[] Ratios, double Ring, double Damping = 0.6, double Spread = 0.02)
{
    public static readonly Modes Bar = new([1, 2.756, 5.404, 8.933, 13.34], 0.05, 0.35);
    public static readonly Modes Plate = new([1, 1.37, 1.71, 2.18, 2.63, 3.07, 3.71, 4.29, 5.12, 6.03, 7.2, 8.8], 0.045, 0.35);
    public static readonly Modes Plank = new([1, 1.62, 2.41, 3.3, 4.55, 5.9], 0.012, 0.8);
    public static readonly Modes Stone = new([1, 1.48, 2.27, 3.1, 4.4], 0.004, 0.5);
    public static readonly Modes Skin = new([1, 1.59, 2.14, 2.3, 2.65, 2.92], 0.05, 0.9);
    public static readonly Modes Glass = new([1, 2.32, 4.25, 6.63, 9.38], 0.09, 0.4);
    public static readonly Modes Marimba = new([1, 4, 10], 0.11, 1.1, 0.0008);

    public Modes Ringing(double factor) => this with { Ring = Ring * factor };

    /// <summary>The sound of an impact. A softer contact has fewer high frequencies.</summary>
    public Wave Strike(Dice dice, double frequency, double hardness = 0.7)
    {
        var contact = 0.00006 * Math.Pow(50, 1 - hardness);
        var push = Wave.Of(contact, t => Math.Sin(Math.PI * t / contact) * (1 + 0.3 * (dice.Next() - 0.5)));
        return Answer(push, dice, frequency).ToPeak(1);
    }

    /// <summary>The sound of the object for any input, until it has faded out.</summary>
    public Wave Answer(Wave push, Dice dice, double frequency)
    {
        var ringOut = Math.Clamp(Ring * Math.Pow(1000 / frequency, Damping) * 7, 0.01, 4);
        var result = push.Copy(ringOut);
        var output = result.Channels[0];
        var input = (float[])output.Clone();
        Array.Clear(output);
        foreach (var ratio in Ratios)
        {
            // Each resonance is a pair of slightly different frequencies, which sounds natural.
            var f = dice.Near(frequency * ratio, Spread);
            var share = dice.Range(0.35, 1);
            AddMode(input, output, f, share);
            AddMode(input, output, f * (1 + dice.Range(0.2, 0.8) * Spread), share * 0.6);
        }
        return result;
    }

    private void AddMode(float[] input, float[] output, double frequency, double share)
    {
        if (frequency > 0.42 * Wave.Rate)
            return;

        var angle = 2 * Math.PI * frequency / Wave.Rate;
        var fall = Math.Exp(-1 / (Wave.Rate * Ring * Math.Pow(1000 / frequency, Damping)));
        var turn = 2 * fall * Math.Cos(angle);
        var gain = share * Math.Sin(angle);
        double y1 = 0,
            y2 = 0;
        for (var i = 0; i < output.Length; i++)
        {
            var y = turn * y1 - fall * fall * y2 + gain * input[i];
            (y2, y1) = (y1, y);
            output[i] += (float)y;
        }
    }
}
