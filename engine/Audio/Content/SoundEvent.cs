namespace Korvanth.Engine.Sounds;

/// <summary>What the game can ask for by path: one or more layers that sound together.</summary>
/// <param name="Group">Row of the mix table: loudness, reach, priority.</param>
public sealed record SoundEvent(string Path, string Group, params Layer[] Layers)
{
    /// <summary>Parameter and value that end it, such as "stop_burst:1"; needed by everything that loops or repeats.</summary>
    public string EndsAt { get; init; } = "";

    /// <summary>Seconds in which it then falls silent. 0: it only starts nothing new, and what sounds rings out.</summary>
    public double Fade { get; init; }

    /// <summary>Parameters that the game may set on it although nothing follows them.</summary>
    public IReadOnlyList<string> Knows { get; init; } = [];

    /// <summary>Seconds between repeats, by the value of a parameter: a burst of shots, a bomb's beeps.</summary>
    public Curve? Every { get; init; }
    public string EveryBy { get; init; } = "";
}

/// <summary>Takes of one sound; each play draws another one. Its gain may follow a parameter, "distance" among them.</summary>
public sealed record Layer(int Takes, Func<Dice, Wave> Make)
{
    /// <summary>Decibels above the loudness of its group.</summary>
    public double Level { get; init; }
    public bool Loops { get; init; }
    public string By { get; init; } = "";
    public Curve Gain { get; init; } = Curve.One;

    /// <summary>Shared by layers that must keep their balance, such as the stems of a song: one measured loudness for all.</summary>
    public bool KeepsLevel { get; init; }

    /// <summary>Heard only while a parameter has this whole value.</summary>
    public Layer When(string parameter, int value) =>
        this with
        {
            By = parameter,
            Gain = Curve.Lines((value - 0.5f, 0), (value - 0.49f, 1), (value + 0.49f, 1), (value + 0.5f, 0)),
        };
}
