namespace Korvanth.Engine.Sounds;

/// <summary>A sound event with one or more layers that play together.</summary>
/// <param name="Group">The row of the mix table with its volume, range and priority.</param>
public sealed record SoundEvent(string Path, string Group, params Layer[] Layers)
{
    /// <summary>
    /// The parameter and the value that stop the sound, such as "stop_burst:1". Required for looping and repeating sounds.
    /// </summary>
    public string EndsAt { get; init; } = "";

    /// <summary>Seconds of the fade-out. 0 lets playing variants finish.</summary>
    public double Fade { get; init; }

    /// <summary>Parameters that the game may set although the sound does not use them.</summary>
    public IReadOnlyList<string> Knows { get; init; } = [];

    /// <summary>Seconds between repetitions over the value of a parameter, for bursts and the beeps of the bomb.</summary>
    public Curve? Every { get; init; }
    public string EveryBy { get; init; } = "";
}

/// <summary>
/// Several variants of a sound, of which each playback chooses one at random. The volume can depend on a parameter, including "distance".
/// </summary>
public sealed record Layer(int Takes, Func<Dice, Wave> Make)
{
    /// <summary>Decibels above the loudness of its group.</summary>
    public double Level { get; init; }
    public bool Loops { get; init; }
    public string By { get; init; } = "";
    public Curve Gain { get; init; } = Curve.One;

    /// <summary>Measures the loudness of all such layers together, so that their balance is kept. For the parts of a song.</summary>
    public bool KeepsLevel { get; init; }

    /// <summary>Only audible while the parameter has this value.</summary>
    public Layer When(string parameter, int value) =>
        this with
        {
            By = parameter,
            Gain = Curve.Lines((value - 0.5f, 0), (value - 0.49f, 1), (value + 0.49f, 1), (value + 0.5f, 0)),
        };
}
