namespace Korvanth.Workshop.Sounds;

/// <summary>A sound event of a song: the stems that play in it, and the parameters that fade them in and out.</summary>
public sealed class View
{
    /// <summary>The path of the sound event.</summary>
    public string Path = "";

    /// <summary>The group in the mix.</summary>
    public string Group = "Music";

    /// <summary>The parameter and the value that end it, such as "exit:1".</summary>
    public string EndsAt = "";

    /// <summary>The time in which it fades at its end, in seconds.</summary>
    public double Fade = 1.2;

    /// <summary>Decibels above the loudness of the group.</summary>
    public double Level;

    /// <summary>Whether it sounds as if it came from a small radio: mono, without low and high frequencies.</summary>
    public bool Radio;

    [Items]
    public Stem[] Stems = [];
}
